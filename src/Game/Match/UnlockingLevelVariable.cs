using Game.Variables;

namespace Game.Match;

/// <summary>The level whose unlocking the map has still to show, or -1.</summary>
public class UnlockingLevelVariable : IntVariable;
