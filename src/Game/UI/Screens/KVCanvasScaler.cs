using Engine.Interface;

namespace Game.UI.Screens;

/// <summary>Scales a canvas so that its reference resolution fits the safe area.</summary>
public sealed class KVCanvasScaler : CanvasScaler
{
    protected override float ScaleWithScreenSize() => ScaleFor(SafeArea.GetSafeArea().Size);
}
