using Game.Variables;

namespace Game.Matches.Rules.Rewards;

/// <summary>One kind of reward: what lies on the pocket, and what collecting it does.</summary>
public abstract class PocketRewardHandlerBase : DataAsset
{
    [Field] private string awardId = "";
    /// <summary>Switches on the command that gives the reward; it runs between the turns.</summary>
    [Field] private BoolVariable conditionalCommandBool;
    [Field] private SceneObject visualRepresentation;

    public string AwardId => awardId;
    public SceneObject VisualRepresentation => visualRepresentation;

    public virtual void Award() => conditionalCommandBool.Value = true;
}

/// <summary>A helper for the next shot.</summary>
public sealed class PocketRewardConsumableHandler : PocketRewardHandlerBase;

/// <summary>Coins, as a share of what the level costs.</summary>
public sealed class PocketRewardEntryFeeHandler : PocketRewardHandlerBase
{
    [Field] private float entryFeeCostMultiplier;
    [Field] private IntVariable coinsAward;

    public override void Award()
    {
        coinsAward.Value = (int)(entryFeeCostMultiplier * MatchVariables.Instance.CurrentLevel.Value.CoinEntryCost());
        base.Award();
    }
}
