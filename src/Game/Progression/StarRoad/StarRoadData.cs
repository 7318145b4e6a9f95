using Game.Variables;

namespace Game.Progression.StarRoad;

/// <summary>The prizes of the star road that the player has collected.</summary>
public class StarRoadData : BaseVariable
{
    [Field] private List<int> starRoadCollectedPrizeIds = [];

    public event Action<int> OnPrizeCollectedEvent;

    /// <summary>Tells of every prize that is collected, for as long as the owner lives.</summary>
    public void Subscribe(Lifetime owner, Action<int> listener)
    {
        OnPrizeCollectedEvent += listener;
        owner.AtEnd(() => OnPrizeCollectedEvent -= listener);
    }

    public bool IsStarRoadPrizeCollected(int id) => starRoadCollectedPrizeIds.Contains(id);

    public void SetStarRoadCollectedPrizeId(int id)
    {
        starRoadCollectedPrizeIds.Add(id);
        OnPrizeCollectedEvent?.Invoke(id);
    }

    public void Clear() => starRoadCollectedPrizeIds = [];

    public override void ResetVariable() => Clear();
}
