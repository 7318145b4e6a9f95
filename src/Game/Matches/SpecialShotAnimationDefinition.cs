using Game.Variables;

namespace Game.Matches;

/// <summary>A shot that deserves a banner.</summary>
/// <param name="Number">For a streak its length, else 0.</param>
/// <param name="Timestamp">The time of the game, in seconds.</param>
public readonly record struct SpecialShotAnimationDefinition(SpecialShotType Type, string TextLabel, int Number, string NumberLabel, float Timestamp, int Turn);

public enum SpecialShotType { Combo = 0, Consecutive = 1, Cushion = 2, Multi = 3 }

/// <summary>The banners that wait to be shown, the earliest first.</summary>
public sealed class SpecialShotAnimationDefinitionVariables : ArrayVariable<SpecialShotAnimationDefinition>, IComparer<SpecialShotAnimationDefinition>
{
    /// <summary>The order of those of one moment.</summary>
    private static readonly SpecialShotType[] order = [SpecialShotType.Multi, SpecialShotType.Cushion, SpecialShotType.Combo, SpecialShotType.Consecutive];

    public override void AddValue(SpecialShotAnimationDefinition item)
    {
        base.AddValue(item);
        Sort(this);
    }

    public int Compare(SpecialShotAnimationDefinition a, SpecialShotAnimationDefinition b) =>
        a.Timestamp != b.Timestamp ? a.Timestamp.CompareTo(b.Timestamp) : order.IndexOf(a.Type) - order.IndexOf(b.Type);
}
