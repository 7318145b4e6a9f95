using Game.Core.Bootstrap;
using Game.Matches;

namespace Game.DebugTools;

/// <summary>Gives every match the tool that moves balls by hand, and with it a page and hot keys.</summary>
public sealed class RearrangingTool : PreloadedAsset
{
    public override void Initialize() => GameplayService.Instance.OnMatchAwakeEvent += GameplayService.Instance.InitializeRearrangeBallsSystem;
}
