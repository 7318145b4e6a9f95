using Game.Variables;

namespace Game.Matches;

/// <summary>The level whose unlocking the map has still to show, or -1.</summary>
public class UnlockingLevelVariable : IntVariable
{
    public const int None = -1;
}
