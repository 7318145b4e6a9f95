using Game.Variables;

namespace Game.Matches;

/// <summary>The counter of balls on the screen.</summary>
public interface IPotHud
{
    /// <summary>Counts anew, after an undo.</summary>
    void Restart();
}

public sealed class PotHudVariable : Variable<IPotHud>;
