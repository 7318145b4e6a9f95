/*
 * Passes its initialization on to the controller, where calls after the first do nothing.
 */
using Game.Core.Bootstrap;

namespace Game.App.Content;

/// <summary>Starts the content's updates.</summary>
public sealed class KVAddressablesInit : PreloadedAsset
{
    [Field] private KVAddressablesController controller;

    public override void Initialize() => controller.Initialize();
}
