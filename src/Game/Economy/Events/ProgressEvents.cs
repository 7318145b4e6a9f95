/*
 * Builds three analytics events, each filled from its arguments or from shared variables and
 * queued at once. The first two take their whole payload from the caller, while the star road
 * event reads most of its values from variable assets, so those must be up to date before the
 * call.
 */
using Game.Analytics.Events;
using Game.Variables;

namespace Game.Economy.Events;

/// <summary>A box was opened.</summary>
public sealed class BoxInteractionImplementation : DataAsset
{
    public void QueueWithProductIdAndContext(string productId, TransactionContext context) =>
        new TallyonEvent("box_interaction") { ["context"] = context.Name, ["product_id"] = productId }.Queue();
}

/// <summary>A crown was earned.</summary>
public sealed class FirstClearCrownRewardImplementation : DataAsset
{
    public void QueueEvent(int crownWallet, string matchId) =>
        new TallyonEvent("first_clear_crown_reward") { ["crown_wallet"] = crownWallet, ["match_id"] = matchId }.Queue();
}

/// <summary>The player's stars have changed.</summary>
public sealed class StarRoadProgressImplementation : DataAsset
{
    /// <summary>
    /// Read when Queue runs, not when the stars change: update it and the four below first. A null
    /// context reaches WithUnlessEmpty as a null name.
    /// </summary>
    [Field] private StringVariable matchId;
    [Field] private IntVariable starWallet;
    [Field] private IntVariable starsCollected;
    [Field] private IntVariable userMaxLevel;
    [Field] private StringVariable productUnlocked;

    /// <param name="context">None for stars that were won in a match.</param>
    public void Queue(TransactionContext context, FlowType flowType) => new TallyonEvent("star_road_progress")
    {
        ["flow_type"] = flowType.Name,
        ["match_id"] = matchId.Value,
        ["star_wallet"] = starWallet.Value,
        ["stars_collected"] = starsCollected.Value,
        ["user_max_level"] = userMaxLevel.Value,
    }.WithUnlessEmpty("context", context?.Name).WithOptional("product_unlocked", productUnlocked.Value).Queue();
}
