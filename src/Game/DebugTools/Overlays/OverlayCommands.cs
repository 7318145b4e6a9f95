/*
 * Mirrors the toggle's state in a shared variable, on each run and when the asset is enabled.
 */
using Game.DebugTools.Menu;
using Game.Variables;

namespace Game.DebugTools.Overlays;

public sealed class ShowCollidersCommand : ToggleCommand
{
    [Field] private BoolVariable showColliders;

    public override void Execute()
    {
        base.Execute();
        showColliders.Value = Active;
    }

    /// <summary>A choice that was remembered holds from the start.</summary>
    protected override void OnAssetEnabled()
    {
        // Must come first, as it loads the remembered state into Active.
        base.OnAssetEnabled();
        showColliders.SetInitialValue(Active);
        showColliders.ResetVariable();
    }
}
