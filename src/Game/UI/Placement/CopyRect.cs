using Engine.Interface;
using Game.Variables;

namespace Game.UI.Placement;

/// <summary>Stands as another rectangle stands: with its anchors, position and size.</summary>
public sealed class CopyRect : InterfaceBehaviour
{
    [Field(Optional = true)] private TransformVariable otherTransformVariable;
    /// <summary>The one in the variable unless set.</summary>
    [Field(Optional = true)] private UIRect otherTransform;

    public void AdjustRect()
    {
        if (otherTransform == null && otherTransformVariable != null) otherTransform = otherTransformVariable.Value as UIRect;
        if (otherTransform == null) return;
        UIRect.AnchorMin = otherTransform.AnchorMin;
        UIRect.AnchorMax = otherTransform.AnchorMax;
        UIRect.AnchoredPosition = otherTransform.AnchoredPosition;
        UIRect.SizeDelta = otherTransform.SizeDelta;
    }

    protected override void Begin() => AdjustRect();
}

/// <summary>Covers another rectangle, wherever in the hierarchy either stands.</summary>
public sealed class CopyRectFrame : InterfaceBehaviour
{
    [Field(Optional = true)] private UIRect otherTransform;

    public void AdjustRect()
    {
        if (otherTransform == null) return;
        UIRect.Position = otherTransform.Position;
        UIRect.SizeDelta = otherTransform.Size;
    }

    protected override void Begin() => AdjustRect();
}
