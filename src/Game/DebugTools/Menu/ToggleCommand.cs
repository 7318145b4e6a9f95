/*
 * Flips a flag on each run and, if savePreference is set, stores it as 1 or 0 and reads it back
 * when the asset is enabled.
 */
using Game.Persistence;
using Game.Variables.Commands;

namespace Game.DebugTools.Menu;

/// <summary>A command that is on or off, and whose button shows which.</summary>
public abstract class ToggleCommand : Command
{
    [Field] private bool active;
    [Field] private bool savePreference;
    [Field] private string preferenceKey = "";

    public bool Active => active;

    public override void Execute()
    {
        active = !active;
        if (savePreference) Preferences.Set(preferenceKey, active ? 1 : 0);
    }

    protected override void OnAssetEnabled()
    {
        // With nothing stored, the authored value stands.
        if (savePreference) active = Preferences.Get(preferenceKey, active ? 1 : 0) == 1;
    }
}
