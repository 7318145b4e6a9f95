/*
 * Turns the end of a match into stored progress and a result to show. BookWin may run several
 * times for one match, first ahead of the win and again once it is declared, so it adds only the
 * difference from what is stored. BookLoss leaves the stored stars alone.
 */
using Game.Levels;
using Game.Matches.Rules;
using Game.Players;
using Game.Variables;

namespace Game.Matches;

/// <summary>Books what came of a match: stars, the next level, and the last result for the map.</summary>
public sealed class MatchBookkeeping : DataAsset
{
    [Field] private PlayerData playerData;
    [Field] private IntVariable totalStars;
    /// <summary>The tour that the stars belong to.</summary>
    [Field] private StringVariable currentTourIdentifier;
    [Field] private LevelResult lastLevelPlayedResult;

    public void Clear()
    {
        lastLevelPlayedResult.Stars = 0;
        // An earlier unlock survives only while IsReplay is true.
        lastLevelPlayedResult.LevelUnlocked &= MatchVariables.Instance.IsReplay.Value;
        lastLevelPlayedResult.AdvanceToNextLevel = lastLevelPlayedResult.IsHighscore = false;
        MatchVariables.Instance.BonusCoins.Value = 0;
    }

    /// <summary>Called again with a better score, it adds what is new.</summary>
    public void BookWin(Ruleset rules, int score)
    {
        LevelResult result = lastLevelPlayedResult;
        string tour = currentTourIdentifier.Value;
        int level = playerData.CurrentLevelVariable.Value;
        // A negative stored value counts as 0, or a stored -1 and 2 new stars would give a gain of
        // 3.
        int before = Math.Max(0, playerData.ToursData.GetStars(tour, level));
        int stars = rules.MatchAwardsRule.OnMatchWin(score, before);
        // Going from 1 star to 3 gains 2; a second call finds 3 stored and gains 0.
        int gained = Math.Max(0, stars - before);

        result.AdvanceToNextLevel = true;
        result.Stars = stars;
        result.StarsDelta += gained;
        totalStars.Value += gained;
        playerData.ToursData.SetStars(tour, level, stars, keepMaximum: true);

        // Winning level 7 with 7 as the maximum raises it to 8, so a second call skips this.
        if (level >= playerData.MaximumUnlockedLevel.Value)
        {
            result.LevelUnlocked = true;
            playerData.MaximumUnlockedLevel.Value = playerData.UnlockingLevel.Value = level + 1;
        }
        // The score is reported on each call, and a highscore found earlier stays set.
        result.IsHighscore |= HighscoreService.Instance.ReportScoreForLevel(level, score);
        playerData.Save();
    }

    public void BookLoss(Ruleset rules)
    {
        lastLevelPlayedResult.Stars = 0;
        rules.TurnRule.OnMatchEnd();
        rules.MatchAwardsRule.OnMatchLose();
    }
}
