/*
 * Keeps the figures of one match and reports how it ended. OnStart must come first, because it
 * fills in the level's details and zeroes the counters that OnShotTaken and OnBallPotted then
 * raise. A win, loss, dismissal or restart sets its last figures and goes through End, which names
 * the outcome and tells both listeners.
 */
using Game.Analytics.Events;
using Game.Analytics.Sessions;
using Game.Economy.Events;
using Game.Economy.Lives;
using Game.Levels;
using Game.Physics;
using Game.Players;
using Game.Promotions;
using Game.Variables;

namespace Game.Matches;

/// <summary>Hears what happens in a match, and notes it in the variables that the match's event reads.</summary>
public sealed class MatchAnalytics : DataAsset
{
    [Field] private VariableBasedTallyonBusinessLayer tallyonBusinessLayer;
    [Field] private StarRoadProgressImplementation starRoadProgressImplementation;
    [Field] private FlowType sourceFlowType;
    [Field] private MatchOutcome clearLevelOutcome;
    [Field] private MatchOutcome dismissOutcome;
    [Field] private MatchOutcome outOfShotsOutcome;
    [Field] private MatchOutcome userRestartOutcome;

    [Field] private PlayerData playerData;
    [Field] private StringVariable currentTourIdentifier;
    [Field] private LevelResult lastLevelPlayedResult;

    [Field] private IntVariable currentAttempts;
    [Field] private StringVariable currentCityName;
    [Field] private StringVariable currentCueProductId;
    [Field] private StringVariable currentDifficulty;
    [Field] private StringVariable carambitId;
    /// <summary>Counts the cue ball only.</summary>
    [Field] private IntVariable ballsPottedDuringMatch;
    [Field] private StringVariable outcome;
    [Field] private IntVariable starsCollected;
    [Field] private IntVariable turnsPlayed;
    [Field] private IntVariable missedBallsToPot;
    [Field] private IntVariable livesAvailable;

    private static MatchVariables Shared => MatchVariables.Instance;

    public void OnStart()
    {
        PromoEventLayer.Instance.OnMatchStart();
        tallyonBusinessLayer.OnMatchStart();
        LevelSettings level = Shared.CurrentLevel.Value;
        int levelNumber = playerData.CurrentLevelVariable.Value;
        CityLayout city = WorldLayoutService.Instance.WorldLayoutData.FindCity(level);

        // Counts the attempt as the match begins, while the list that Match keeps in
        // levelsAttemptsData grows only with the first shot.
        currentAttempts.Value = playerData.ToursData.IncrementAttempts(currentTourIdentifier.Value, levelNumber);
        // A level without a city is reported as the text "null"; otherwise the key loses its
        // prefix, so "city_name_harbour" becomes "harbour".
        currentCityName.Value = city == null ? "null" : city.NameToLocalize.Replace("city_name_", "");
        currentCueProductId.Value = Shared.CurrentCueData.Value.CueProductId;
        currentDifficulty.Value = LevelService.GetLevelDifficulty(levelNumber).ToString().ToLowerInvariant();
        carambitId.Value = level.Name;
        outcome.Value = dismissOutcome.Name; // what is reported if the game goes to the background meanwhile
        ballsPottedDuringMatch.Value = starsCollected.Value = turnsPlayed.Value = missedBallsToPot.Value = 0;
        Shared.TurnsAvailable.Value = 0; // until a rule sets a limit
        // Read before the first shot, so the life that this match costs is still included.
        livesAvailable.Value = (int)LivesService.Instance.LivesAmount;
    }

    public void OnShotTaken() => turnsPlayed.Value++;

    /// <summary>
    /// Match calls this before it decides on respotting, so a cue ball that goes back on the table
    /// is counted too.
    /// </summary>
    public void OnBallPotted(Ball ball)
    {
        if (ball.Type == BallType.Cue) ballsPottedDuringMatch.Value++;
    }

    /// <summary>
    /// Needs the stars in lastLevelPlayedResult, so Match books the win before calling this. A win
    /// with 0 stars queues no star road progress.
    /// </summary>
    public void OnClearLevel()
    {
        starsCollected.Value = lastLevelPlayedResult.Stars;
        if (starsCollected.Value > 0) starRoadProgressImplementation.Queue(null, sourceFlowType);
        End(clearLevelOutcome);
    }

    public void OnOutOfShots() => OnMatchLost(outOfShotsOutcome);
    public void OnDismiss() => OnMatchLost(dismissOutcome);
    public void OnMatchRestart() => OnMatchLost(userRestartOutcome);

    /// <summary>The table is gone. If the match has had no outcome, its time and its id end here.</summary>
    public void OnTableLeft() => tallyonBusinessLayer.ForgetMatch();

    /// <summary>
    /// Match calls this before BookLoss, which sets the result's stars to 0, and before Teardown
    /// clears MatchTotalTargetBalls. With 9 targets and 6 potted, 3 are missed; a null list counts
    /// as none potted, which gives 9.
    /// </summary>
    private void OnMatchLost(MatchOutcome how)
    {
        starsCollected.Value = lastLevelPlayedResult.Stars;
        missedBallsToPot.Value = Shared.MatchTotalTargetBalls.Value - (Shared.PottedTargetBalls.Values?.Length ?? 0);
        End(how);
    }

    /// <summary>
    /// The name must be written before OnMatchEnd, since until then the variable still holds the
    /// dismissal set in OnStart.
    /// </summary>
    private void End(MatchOutcome how)
    {
        outcome.Value = how.Name;
        PromoEventLayer.Instance.OnMatchEnd();
        tallyonBusinessLayer.OnMatchEnd();
    }
}
