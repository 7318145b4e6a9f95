using Game.Variables;

namespace Game.Matches;

/// <summary>A shot that deserves a banner.</summary>
/// <param name="Number">For a streak its length, else 0.</param>
/// <param name="Timestamp">The time of the game, in seconds.</param>
public readonly record struct SpecialShotAnimationDefinition(SpecialShotType Type, string TextLabel, int Number, string NumberLabel, float Timestamp, int Turn);

public enum SpecialShotType { Combo = 0, Consecutive = 1, Cushion = 2, Multi = 3 }

/// <summary>The banners that wait to be shown.</summary>
public sealed class SpecialShotAnimationDefinitionVariables : ArrayVariable<SpecialShotAnimationDefinition>;
