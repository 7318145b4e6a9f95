using Game.Cues;
using Game.Economy;
using Game.Levels;
using Game.Matches.Rules;
using Game.Variables;
using static Game.Variables.NamedVariables;

namespace Game.Matches;

/// <summary>
/// What the parts of a match share: the match, its rules, the cue and the screens know these values, not each other.
/// Each is an asset of the same name, so that content can follow it as well.
/// </summary>
public sealed class MatchVariables
{
    private static readonly PerRun<MatchVariables> instance = new(static () => new MatchVariables());

    private MatchVariables() { }

    public static MatchVariables Instance => instance.Value;

    // The match.
    public MatchStateVariable CurrentMatchState { get; } = Find<MatchStateVariable>();
    public bool IsOutOfTurns => CurrentMatchState.Value == MatchState.LossOutOfTurns;
    public LevelSettingsVariable CurrentLevel { get; } = Find<LevelSettingsVariable>();
    public RulesetVariable CurrentRuleset { get; } = Find<RulesetVariable>();
    public TableVariable CurrentTable { get; } = Find<TableVariable>();
    public BoolVariable IsMatchRunning { get; } = Find<BoolVariable>();
    public BoolVariable IsLostGame { get; } = Find<BoolVariable>();
    public BoolVariable IsShowingFTUE { get; } = Find<BoolVariable>();
    /// <summary>True while the player is asked whether to start over.</summary>
    public BoolVariable IsReplay { get; } = Find<BoolVariable>();
    public BoolVariable BlockGameplayInput { get; } = Find<BoolVariable>();

    // Its turns.
    /// <summary>The turns that the level allows, for its report; 0 if it has no limit.</summary>
    public NullableIntVariable TurnsAvailable { get; } = Find<NullableIntVariable>();
    /// <summary>Counts from 1.</summary>
    public IntVariable CurrentTurn { get; } = Find<IntVariable>();
    /// <summary>Turns bought during the match, with coins or a film.</summary>
    public IntVariable ExtraShots { get; } = Find<IntVariable>();
    /// <summary>Turns given: to those who failed often, and by pockets.</summary>
    public IntVariable DifficultySegmentationShots { get; } = Find<IntVariable>();
    /// <summary>What the screen adds to the number of turns left while it counts them down.</summary>
    public IntVariable VisualShotsModifier { get; } = Find<IntVariable>();
    public IntVariable TurnsLeftAwardAmount { get; } = Find<IntVariable>();
    /// <summary>True while a turn waits for its shot.</summary>
    public BoolVariable TurnPrepared { get; } = Find<BoolVariable>();
    /// <summary>True from the shot until the next turn is prepared.</summary>
    public BoolVariable OngoingShot { get; } = Find<BoolVariable>();
    /// <summary>Whether the last shot potted no new target.</summary>
    public BoolVariable DidFailShot { get; } = Find<BoolVariable>();
    /// <summary>True while the potted cue ball is being put back.</summary>
    public BoolVariable HasPottedCueBall { get; } = Find<BoolVariable>();
    public BoolVariable IsRedoTurnActive { get; } = Find<BoolVariable>();
    /// <summary>True while a redo runs that a potted cue ball caused.</summary>
    public BoolVariable IsResettingOnPottedCueBall { get; } = Find<BoolVariable>();
    public BoolVariable IsMoveCueBallActive { get; } = Find<BoolVariable>();
    public BoolVariable PocketRewardAnimationRunning { get; } = Find<BoolVariable>();
    /// <summary>True while a reward is about to add a turn.</summary>
    public BoolVariable PocketRewardGivingExtraShot { get; } = Find<BoolVariable>();
    public BoolVariable CanUseConsumables { get; } = Find<BoolVariable>();

    // Its balls and pockets.
    public BallVariable CueBall { get; } = Find<BallVariable>();
    public TransformVariable CueBallTransform { get; } = Find<TransformVariable>();
    public BallVariables CurrentBalls { get; } = Find<BallVariables>();
    /// <summary>The balls that count now. Rules narrow them as each turn is prepared.</summary>
    public BallVariables CurrentTargetBalls { get; } = Find<BallVariables>();
    public BallVariables PottedBalls { get; } = Find<BallVariables>();
    public BallVariables PottedTargetBalls { get; } = Find<BallVariables>();
    public BallVariable LastPocketedBall { get; } = Find<BallVariable>();
    /// <summary>How many targets the whole match has.</summary>
    public IntVariable MatchTotalTargetBalls { get; } = Find<IntVariable>();
    public PocketVariables CurrentPockets { get; } = Find<PocketVariables>();

    // The order of the balls.
    /// <summary>The targets of this turn before the order narrowed them.</summary>
    public BallVariables TurnBallTargets { get; } = Find<BallVariables>();
    /// <summary>Every ball that has a place in the order.</summary>
    public BallVariables CurrentBallSequence { get; } = Find<BallVariables>();
    /// <summary>What is left of each group of the order.</summary>
    public BallVariablesArrayVariable BallSequencesValues { get; } = Find<BallVariablesArrayVariable>();
    public IntVariable CurrentSequenceIndex { get; } = Find<IntVariable>();

    // The score.
    public ScoreVariable CurrentScore { get; } = Find<ScoreVariable>();
    /// <summary>Written when a level is won with turns left.</summary>
    public TurnsLeftAnimationDataVariable TurnsLeftAnimation { get; } = Find<TurnsLeftAnimationDataVariable>();
    /// <summary>The meter on the screen that the score fills. The win waits for it.</summary>
    public TransformVariable StarMeter { get; } = Find<TransformVariable>();
    public BoolVariable IsStarMeterAnimating { get; } = Find<BoolVariable>();
    /// <summary>What is known of each potted ball of this shot.</summary>
    public BallPotResultArrayVariable BallResults { get; } = Find<BallPotResultArrayVariable>();
    /// <summary>The running streak of potted targets.</summary>
    public BallVariables ConsecutiveBallsShot { get; } = Find<BallVariables>();

    /// <summary>Valid pots of this shot.</summary>
    public IntVariable MultiShotCount { get; } = Find<IntVariable>();
    /// <summary>Banners that wait to be shown.</summary>
    public SpecialShotAnimationDefinitionVariables SpecialShots { get; } = Find<SpecialShotAnimationDefinitionVariables>();

    // The rewards on pockets.
    /// <summary>How many this match has had.</summary>
    public IntVariable MatchAppearanceCounter { get; } = Find<IntVariable>();
    public Vector2Variable CurrentPocketRewardPosition { get; } = Find<Vector2Variable>();
    /// <summary>The coins that they have brought.</summary>
    public EncryptedIntVariable BonusCoins { get; } = Find<EncryptedIntVariable>();

    // The cue.
    public CueVariable CurrentCue { get; } = Find<CueVariable>();
    public CueDataVariable CurrentCueData { get; } = Find<CueDataVariable>();

    public PotHudVariable CurrentPotHud { get; } = Find<PotHudVariable>();

    public CoinsWalletProductVariable Coins { get; } = Find<CoinsWalletProductVariable>();
}
