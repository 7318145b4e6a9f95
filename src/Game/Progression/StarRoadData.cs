/*
 * Keeps the ids of collected prizes in one list, and tells listeners of each id that is added.
 */
using Game.Variables;

namespace Game.Progression;

/// <summary>The prizes of the star road that the player has collected.</summary>
public class StarRoadData : BaseVariable
{
    [Field] private List<int> starRoadCollectedPrizeIds = [];

    public event Action<int> OnPrizeCollectedEvent;

    public bool IsStarRoadPrizeCollected(int id) => starRoadCollectedPrizeIds.Contains(id);

    public void SetStarRoadCollectedPrizeId(int id)
    {
        // Added before the event is raised, so a listener that asks IsStarRoadPrizeCollected gets
        // true.
        starRoadCollectedPrizeIds.Add(id);
        OnPrizeCollectedEvent?.Invoke(id);
    }

    public void Clear() => starRoadCollectedPrizeIds = [];

    public override void ResetVariable() => Clear();
}
