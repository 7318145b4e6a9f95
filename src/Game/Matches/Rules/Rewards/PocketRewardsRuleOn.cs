/*
 * Rolls at each turn's start whether a reward goes on the target pocket, then pays it out or takes
 * it away when the turn ends. OnMatchStart must come first, since it fills the list that the draw
 * uses. OnTurnStart places a reward through Place, OnBallPocketed only notes what dropped, and
 * OnTurnEnd judges those notes. The reward field ties them together: while it is null, pots and
 * turn ends are ignored. A redo also ends the turn, through a subscription that lasts from
 * OnMatchStart to OnMatchEnd.
 */
using System.Numerics;
using Game.Configuration;
using Game.Configuration.Tables;
using Game.Levels;
using Game.Matches.TargetPockets;
using Game.Physics;
using Game.Variables;

namespace Game.Matches.Rules.Rewards;

/// <summary>
/// Puts a reward on the target pocket now and then. Who pots a ball there keeps it, unless the cue ball drops as well.
/// </summary>
public sealed class PocketRewardsRuleOn : PocketRewardsRule
{
    public const string MOVE_CUE_BALL_AWARD_ID = "moveCueBall";
    public const string EXTRA_SHOT_AWARD_ID = "extraShot";
    public const string AIM_BOOST_AWARD_ID = "aimBoost";
    public const string COINS_5_AWARD_ID = "coins5Entry";
    public const string COINS_7_5_AWARD_ID = "coins7_5Entry";
    public const string COINS_10_AWARD_ID = "coins10Entry";

    [Field] private PocketRewardsEntityObserver pocketRewardsEntityObserver;
    [Field] private LevelUnlockablesEntityObserver pocketRewardsUnlockEntityObserver;
    [Field] private IntVariable maximumUnlockedLevel;
    [Field] private IntVariable failsCounterVariable;
    // The aim boost's reward shows how the guideline grows.
    [Field] private BoolVariable canShowCueBoostAnimation;
    [Field] private FloatVariable guideLengthMultiplier;
    [Field] private PocketRewardHandlerBase[] handlers = [];
    /// <summary>Rewards that are of no use when the next pot wins.</summary>
    [Field] private string[] lastBallBlacklistedRewardKeys = [];

    private readonly List<PocketRewardsWeight> possibleRewards = [];
    private BoolVariable followedRedo;
    private PocketRewardHandlerBase reward;
    private SceneObject visual;
    private Pocket rewardedPocket;
    private bool hasPottedBall, hasPottedCueBall;

    /// <summary>
    /// With LevelUnlock 10, a maximumUnlockedLevel of 9 is enough (9 + 1 &gt;= 10) and 8 is not.
    /// </summary>
    public override bool IsActive(RulesetIndexer level) =>
        pocketRewardsEntityObserver.Entity.Enabled && maximumUnlockedLevel.Value + 1 >= pocketRewardsUnlockEntityObserver.Entity.LevelUnlock;

    public override void OnMatchStart()
    {
        FollowRedo(Shared.IsRedoTurnActive);
        (reward, visual) = (null, null);
        Shared.MatchAppearanceCounter.Value = 0;
        // The match works on its own list, so that removing entries leaves the configured weights
        // as they are.
        possibleRewards.Clear();
        possibleRewards.AddRange(ConfigurationService.Get<PocketRewardsWeights>().Values);
        // Whoever tries a level for the first time does so without extra shots, and nobody needs them where turns never run out.
        if (!GameplayService.Instance.CurrentMatch.HasAttempted() || Shared.CurrentRuleset.Value.TurnRule.HasUnlimitedTurns)
            possibleRewards.RemoveAll(weight => weight.Key == EXTRA_SHOT_AWARD_ID);
    }

    public override void OnTurnStart(int ballsLeft)
    {
        // Cleared before the early returns, so that pots of the last turn cannot count for this
        // one.
        hasPottedBall = hasPottedCueBall = false;
        if (!ShouldAwardReward()) return;
        VisualPocket pocket = GameplayService.Instance.TargetPocket.GetTargetPocket(PocketSelection.First);
        if (pocket == null) return;
        // Entries removed here stay out for the rest of the match; OnMatchStart fills the list
        // again.
        if (ballsLeft < 2) possibleRewards.RemoveAll(weight => Array.IndexOf(lastBallBlacklistedRewardKeys, weight.Key) >= 0);
        var chances = RewardProbabilityHelper.ProcessRewardProbabilities(possibleRewards, failsCounterVariable.Value);
        Place(RewardProbabilityHelper.Draw(chances, RandomNumbers.Value), pocket);
    }

    public override void OnBallPocketed(Ball ball, Pocket pocket)
    {
        // Once the cue ball has dropped the reward is lost, so later pots are not looked at. A cue
        // ball that follows the potted ball loses it too, though the success animation has started
        // by then: OnTurnEnd checks both flags.
        if (reward == null || hasPottedCueBall) return;
        if (ball.Type == BallType.Cue) hasPottedCueBall = true;
        else if (ball.Type != BallType.Virtual && rewardedPocket.Equals(pocket))
        {
            hasPottedBall = true;
            GetAnimation()?.PlayCollectSuccessAnimation();
        }
    }

    public override void OnTurnEnd()
    {
        // A second call does nothing: after a redo has ended the turn, reward is null when the
        // regular turn end comes.
        if (reward == null) return;
        IPocketRewardVisual animation = GetAnimation();
        if (hasPottedBall && !hasPottedCueBall)
        {
            reward.Award();
            if (reward.AwardId == AIM_BOOST_AWARD_ID) (canShowCueBoostAnimation.Value, guideLengthMultiplier.Value) = (true, 0);
            animation?.PlayRewardAnimation(reward.AwardId is MOVE_CUE_BALL_AWARD_ID or AIM_BOOST_AWARD_ID
                ? new Vector3(Shared.CueBall.Value.Position, 0)
                : Vector3.Zero);
        }
        else animation?.PlayFailToCollectAnimation();
        // A visual with an animation is left to remove itself; one without has to go here, before
        // the field lets go of it.
        if (animation == null) Destroy(visual);
        (reward, visual) = (null, null);
    }

    public override void OnMatchEnd()
    {
        FollowRedo(null);
        canShowCueBoostAnimation.ResetVariable();
        guideLengthMultiplier.ResetVariable();
    }

    /// <summary>Puts a certain reward on the target pocket, for the debug tools.</summary>
    public void DebugSelectAward(string awardId)
    {
        DebugRemoveAward();
        VisualPocket pocket = GameplayService.Instance.TargetPocket.GetTargetPocket(PocketSelection.First);
        if (pocket != null) Place(awardId, pocket);
    }

    public void DebugRemoveAward()
    {
        Destroy(visual);
        (reward, visual) = (null, null);
    }

    private bool ShouldAwardReward()
    {
        // With FixedChanceRate 0.1, VariableChanceRate 0.05 and 4 fails, the chance is 0.1 + 0.05
        // * 4 = 0.3. TurnLimitMin is exclusive: at 2, the first reward can come in turn 3. The
        // random number is read last, only when the other conditions hold.
        PocketReward settings = pocketRewardsEntityObserver.Entity;
        return Shared.CurrentMatchState.Value == MatchState.Ongoing
            && Shared.CurrentTurn.Value > settings.TurnLimitMin
            && Shared.MatchAppearanceCounter.Value < settings.MatchMaxAppearanceLimit
            && RandomNumbers.Value <= settings.FixedChanceRate + settings.VariableChanceRate * failsCounterVariable.Value;
    }

    private void Place(string awardId, VisualPocket pocket)
    {
        // An id without a handler, such as the null that Draw returns when nothing has weight,
        // places nothing and does not count as an appearance.
        PocketRewardHandlerBase handler = Array.Find(handlers, known => known.AwardId == awardId);
        if (handler == null) return;
        (reward, rewardedPocket) = (handler, pocket.PocketRepresentation);
        visual = Instantiate(handler.VisualRepresentation, pocket.Transform);
        visual.Transform.Rotation = Quaternion.Identity;
        Shared.CurrentPocketRewardPosition.Value = rewardedPocket.Position;
        Shared.MatchAppearanceCounter.Value++;
    }

    private IPocketRewardVisual GetAnimation() => visual == null ? null : visual.GetComponent<IPocketRewardVisual>();

    private void FollowRedo(BoolVariable isRedoActive)
    {
        // Lets go of the variable followed before, so that a repeated match start does not make
        // OnRedo run twice for one change. Passing null only unsubscribes.
        if (followedRedo != null) followedRedo.OnValueChanged -= OnRedo;
        followedRedo = isRedoActive;
        if (followedRedo != null) followedRedo.OnValueChanged += OnRedo;
    }

    /// <summary>The turn ends here when it is taken back.</summary>
    private void OnRedo(bool isActive)
    {
        if (isActive) OnTurnEnd();
    }
}
