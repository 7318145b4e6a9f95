using System.Collections;
using System.Numerics;
using Game.Ads;
using Game.App;
using Game.Audio;
using Game.Debug;
using Game.Economy;
using Game.Economy.Lives;
using Game.Levels;
using Game.Matches.Rules;
using Game.Physics;
using Game.States;
using Game.UI.Popups;
using Game.Variables;
using Game.Variables.Commands;

namespace Game.Matches;

/// <summary>
/// Plays the current level: loads it, prepares the turns, takes the shots and ends when its state says so. The order in
/// which it calls the rules is binding, since each reads what those before it left in the shared variables.
/// </summary>
public sealed partial class Match : Behaviour, ITableMatch, IShotMatch
{
    [Field] private RulesDatabase rulesDatabase;
    [Field] private MatchHistory matchHistory;
    [Field] private MatchBookkeeping outcome;
    [Field] private ScoringSystem scoringSystem;
    [Field] private MatchAnalytics analytics;
    [Field] private IntVariable currentLevelNumber;
    [Field] private LevelAttemptsListVariable levelsAttemptsData;
    [Field] private BallState ballStateInPlay;
    [Field] private BallState ballStateInPocket;

    [Field] private Popup winPopup;
    [Field] private Popup outOfTurnsPopup;
    /// <summary>Offers turns for watching a film, where that is possible.</summary>
    [Field] private Popup outOfTurnsAdPopup;
    [Field] private RewardVideoAdPlacement outOfTurnsAdPlacement;
    [Field] private Popup levelMissingPopup;
    [Field] private SceneIdentifier sceneAfterMissingLevel;
    /// <summary>What a player may have open during a turn, and which closes when the match is decided.</summary>
    [Field] private StateIdentifier[] statesToCloseOnMatchEnd = [];

    [Field] private AudioEvent rackAudioEvent;
    [Field] private AudioEvent changeTurnAudioEvent;

    [Field] private ScriptableEvent onMatchStart;
    [Field] private ScriptableEvent onRulesSetted;
    [Field] private ScriptableEvent onMatchPrepared;
    [Field] private ScriptableEvent onTurnPrepared;

    private TableProperties tableProperties;
    private int previousPottedTargetBalls = -1;
    private bool started, isTurnDue;

    public Ruleset Ruleset { get; private set; }
    public TurnPreparation Preparation { get; private set; }
    /// <summary>Whether the match has cost a life.</summary>
    public bool PlayedFirstShot { get; private set; }
    public bool StartedGameWithInfiniteLivesModifier { get; private set; }
    /// <summary>Whether the win has brought the match's life back.</summary>
    public bool HasRefundedLife { get; private set; }
    /// <summary>Whether the player may still give the match up. After the last pot that would mostly throw a win away.</summary>
    public bool CanBeLeft => Shared.IsMatchRunning.Value && Shared.CurrentMatchState.Value == MatchState.Ongoing && !IsAllPotted;
    public int CurrentLevelNumber => currentLevelNumber.Value;
    public float FullShotPower => Shared.CurrentCueData.Value.CalculatedPower;

    private static MatchVariables Shared => MatchVariables.Instance;
    private static Table Table => Shared.CurrentTable.Value;

    /// <summary>Whether only the win's own show is missing. It begins when the last shot's rewards have arrived.</summary>
    private bool IsGoalReached => Shared.CurrentMatchState.Value == MatchState.PrepareWin
        || isTurnDue && IsAllPotted;

    /// <summary>Whether the running shot has potted the last ball. Until all balls rest, the cue ball can still take it back.</summary>
    private static bool IsAllPotted => Shared.OngoingShot.Value && Shared.CurrentMatchState.Value == MatchState.Ongoing
        && Count(Shared.PottedTargetBalls) >= Shared.MatchTotalTargetBalls.Value;

    /// <summary>Whether the level was tried before this match.</summary>
    public bool HasAttempted() => levelsAttemptsData.HasAttempted(CurrentLevelNumber);

    /// <summary>Whether the aiming line shows a ball as one that may be hit.</summary>
    public bool IsLegalBall(BallType type) => true;

    /// <summary>Opens a popup without which the match would stand still. While another screen is on its way in, it waits for its turn.</summary>
    public void Show<T>(T popup, Action<T> onOpened = null) where T : Popup
    {
        StartRoutine(OpenInTurn(Shared.CurrentMatchState.Value));

        IEnumerator OpenInTurn(MatchState asked)
        {
            while (!Popup.IsOpen(popup) && !popup.StateIdentifier.MayEnter) yield return null;
            if (Shared.CurrentMatchState.Value == asked) Popup.Open(popup, onOpened); // or the match has gone on meanwhile
        }
    }

    /// <summary>Shoots the cue ball.</summary>
    /// <param name="direction">Of any length.</param>
    /// <param name="spinX">Side spin, -1 to 1.</param>
    /// <param name="spinY">Draw or follow, -1 to 1.</param>
    /// <param name="forceMultiplier">The share of the cue's full power, 0 to 1.</param>
    public void TakeShot(Vector2 direction, float spinX, float spinY, float forceMultiplier)
    {
        PayForMatch();
        GameplayService.Instance.DispatchOnMatchShotTakenEvent();
        // The cue ball may have been moved since the turn was recorded.
        matchHistory.DeletePreviousMemento();
        matchHistory.SaveMemento();

        previousPottedTargetBalls = Count(Shared.PottedTargetBalls);
        Shared.DidFailShot.Value = false;
        TurnPreparation.BeginShot();

        float power = Math.Clamp(forceMultiplier, 0, 1) * FullShotPower;
        Table.TakeShot(power, PlaneMath.CalculateAngle(direction), new Vector2(spinX, spinY) * Shared.CurrentCueData.Value.CalculatedSpin);
        analytics.OnShotTaken();
        Ruleset.TurnRule.OnShotTaken();
    }

    protected override void Initialize()
    {
        StartRoutine(Shared.CurrentLevel.Value.LoadLayoutRoutine(OnLayoutLoaded));
        GameplayService.Instance.OnMatchAwake(this);
        DebugMenu.RegisterDebuggableObject(this);
        Life.AtEnd(() => DebugMenu.UnregisterDebuggableObject(this));
    }

    protected override void Begin()
    {
        analytics.OnStart();
        onMatchStart.Trigger();
    }

    protected override void Teardown()
    {
        Shared.CurrentMatchState.OnValueChanged -= OnMatchStateChanged;
        if (Shared.IsMatchRunning.Value)
        {
            if (IsGoalReached) WinUnseen();
            else BookEarlyEnd(Shared.CurrentMatchState.Value);
            Shared.IsMatchRunning.Value = false;
            foreach (RuleBase rule in Ruleset.AllRules) rule.OnMatchEnd();
        }
        analytics.OnTableLeft();
        Shared.MatchTotalTargetBalls.Value = 0;
        TurnPreparation.TakeFromPlayer();
        GameplayService.Instance.DispatchOnMatchEndedEvent();
        GameplayService.Instance.OnMatchDestroyed();
    }

    /// <summary>Prepares the next turn, as soon as nothing moves any more that the last one set going.</summary>
    private void PrepareNewTurn(bool aimCueAtCenter)
    {
        if (IsTurnStillBusy)
        {
            if (!isTurnDue) StartRoutine(PrepareNewTurnLater());
            return;
        }
        Preparation.PrepareNewTurn();
        if (aimCueAtCenter) Shared.CurrentCue.Value?.LookAt(tableProperties.GetCenterSpot());
        matchHistory.SaveMemento();
        Ruleset.TurnConditionalCommandRule.ResetCommands();

        TurnPreparation.HandToPlayer();
        GameplayService.Instance.DispatchOnMatchTurnStartEvent();
        onTurnPrepared.Trigger();
    }

    private static bool IsTurnStillBusy =>
        Shared.PocketRewardAnimationRunning.Value || Shared.IsRedoTurnActive.Value || Shared.HasPottedCueBall.Value;

    private IEnumerator PrepareNewTurnLater()
    {
        isTurnDue = true;
        if (IsAllPotted) BookWinAhead();
        while (IsTurnStillBusy) yield return null;
        isTurnDue = false;
        if (Shared.CurrentMatchState.Value == MatchState.Ongoing) PrepareNewTurn(aimCueAtCenter: true); // or the player has left meanwhile
    }

    private void OnMatchStateChanged(MatchState state)
    {
        if (state == MatchState.Ongoing)
        {
            Shared.IsLostGame.Value = false;
            if (started && !Shared.IsRedoTurnActive.Value) PrepareNewTurn(aimCueAtCenter: true);
            return;
        }
        CloseWhatIsOpen();
        if (state == MatchState.PrepareWin) BookWinAhead();
        else if (state == MatchState.Won)
        {
            BookWin(Shared.CurrentScore.Value);
            Ruleset.TurnRule.OnMatchEnd();
            Show(winPopup);
            Shared.BlockGameplayInput.Value = false;
            analytics.OnClearLevel();
        }
        else if (state == MatchState.LossOutOfTurns)
        {
            Shared.IsLostGame.Value = true;
            Show(outOfTurnsAdPlacement.IsMeetingAllRequirements() ? outOfTurnsAdPopup : outOfTurnsPopup);
        }
        else if (state == MatchState.LossPopup)
        {
            analytics.OnOutOfShots();
            outcome.BookLoss(Ruleset);
        }
    }

    private void CloseWhatIsOpen()
    {
        foreach (StateIdentifier open in statesToCloseOnMatchEnd)
            if (open.IsOpen) open.Exit();
    }

    /// <summary>For a game that is killed before the win is told: books it with the score that the turns left will bring.</summary>
    private void BookWinAhead() => BookWin(Shared.CurrentScore.Value + Ruleset.TurnRule.ScoreOfTurnsLeft);

    private void BookWin(int score)
    {
        outcome.BookWin(Ruleset, score);
        HasRefundedLife |= !HasRefundedLife && PlayedFirstShot && !StartedGameWithInfiniteLivesModifier
            && LivesService.Instance.AddLife(TransactionContextService.Instance.GetTransactionContextByName("win_refund", createNewIfDontExist: true));
        GameplayService.Instance.DispatchOnMatchWonEvent();
    }

    /// <summary>The table is left before the win was declared, such as when the window is closed. It counts all the same.</summary>
    private void WinUnseen()
    {
        Ruleset.TurnRule.ScoreTurnsLeft();
        Shared.CurrentMatchState.Value = MatchState.Won;
        BookWin(Shared.CurrentScore.Value);
        analytics.OnClearLevel();
    }

    /// <summary>The level is left without a result. Before the first shot that costs nothing, if the player chose to leave.</summary>
    private void BookEarlyEnd(MatchState state)
    {
        if (state == MatchState.Ongoing || state == MatchState.Quit && PlayedFirstShot) analytics.OnDismiss();
        else if (state == MatchState.Restarting) analytics.OnMatchRestart();
        else if (state == MatchState.LossOutOfTurns) analytics.OnOutOfShots();
        else return;
        outcome.BookLoss(Ruleset);
    }

    /// <summary>The first shot costs a life and counts as an attempt; the others are free.</summary>
    private void PayForMatch()
    {
        if (PlayedFirstShot) return;
        PlayedFirstShot = true;
        levelsAttemptsData.Add(CurrentLevelNumber);
        LivesService.Instance.SubtractLife();
        StartedGameWithInfiniteLivesModifier = LivesService.Instance.HasInfiniteLivesModifier;
        GameplayService.Instance.DispatchOnFirstShotTakenEvent();
    }

    private static int Count(BallVariables balls) => balls.Values?.Length ?? 0;
}
