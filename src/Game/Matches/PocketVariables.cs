using Game.Physics;
using Game.Variables;

namespace Game.Matches;

/// <summary>The pockets of the table that is played on.</summary>
public sealed class PocketVariables : ArrayVariable<VisualPocket>;
