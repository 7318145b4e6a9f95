using Game.Variables;

namespace Game.Progression.Cities;

/// <summary>How many cities the player has cleared.</summary>
public class CitiesCleared : IntVariable;

/// <summary>The cities whose reward was collected, one bit each.</summary>
public class CollectedCitiesRewards : IntVariable
{
    public void Add(int cityId) => Value |= 1 << cityId;

    public bool Contains(int cityId) => (Value & 1 << cityId) != 0;
}
