using Game.Variables;
using Game.Variables.Registration;

namespace Game.Matches;

/// <summary>The counter of balls on the screen.</summary>
public interface IPotHud
{
    /// <summary>Counts anew, after an undo.</summary>
    void Restart();
}

public sealed class PotHudVariable : Variable<IPotHud>;

public sealed class RegisterPotHudVariable : RegisterComponentVariable<IPotHud, PotHudVariable>;
