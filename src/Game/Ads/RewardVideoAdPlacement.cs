namespace Game.Ads;

/// <summary>A place in the game where a film may be watched for a reward. Until there are films, it stays empty.</summary>
public sealed class RewardVideoAdPlacement : DataAsset
{
    public bool IsMeetingAllRequirements => false;
}
