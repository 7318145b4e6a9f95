/*
 * Starts the preloaded debug assets and prefabs, then joins the update loop and registers with the
 * debug menu. The tools can thus be toggled by a menu action or by the mouse; both end in
 * ToggleDebugTools, which flips one shared flag and applies it to the tools found so far.
 */
using Engine.Hosting;
using Engine.Input;
using Game.Core;
using Game.Core.Bootstrap;
using Game.Debug;

namespace Game.DebugTools;

/// <summary>Brings up the debug tools. Holding both mouse buttons hides them, and shows them again.</summary>
[DebuggableClass("Debug Assets")]
public sealed class InitializeDebugAssets : AssetServiceBase, IOnUpdate
{
    [Field] private SceneObject[] preloadedPrefabs = [];
    [Field] private PreloadedAsset[] preloadedAssets = [];
    [Field] private float holdTime = 2;
    [Field] private string[] targetDebugToolsName = ["Debug Display(Clone)", "Debug Menu Variant(Clone)"];

    /// <summary>Remembered, since what is hidden cannot be found by name.</summary>
    private readonly HashSet<SceneObject> knowTools = [];
    private bool isDebugToolsVisible = true;
    private float toggleDebugTimeCount;

    public override void Initialize()
    {
        PreloadedAsset.StartAll(preloadedAssets, preloadedPrefabs);
        BehaviourEvents.Instance.SubscribeToUpdateLoop(this);
        DebugMenu.RegisterDebuggableObject(this);
    }

    [DebuggableAction("Toggle Debug Tools")]
    public void ToggleDebugTools()
    {
        // The search is repeated at each toggle, so that tools created since the last one are
        // picked up, and the set keeps a tool from being entered twice.
        knowTools.UnionWith(targetDebugToolsName.Select(SceneObject.FindNamed).Where(static tool => tool != null));
        isDebugToolsVisible = !isDebugToolsVisible;
        foreach (SceneObject tool in knowTools) tool.SetActive(isDebugToolsVisible);
    }

    public void OnUpdate()
    {
        // Letting go of either button sets the time back to 0, so short presses do not add up.
        toggleDebugTimeCount = Input.IsHeld(PointerButton.Primary) && Input.IsHeld(PointerButton.Secondary) ? toggleDebugTimeCount + Time.RealDelta : 0;
        if (toggleDebugTimeCount <= holdTime) return;
        // Without this the tools would flicker at every update while the buttons stay down; with
        // it, a longer hold toggles once more after another full holdTime.
        toggleDebugTimeCount = 0;
        ToggleDebugTools();
    }
}
