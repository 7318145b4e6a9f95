using System.Numerics;
using Engine.Running;

namespace Engine.Interface;

/// <summary>What stands on a rectangle, kept at hand so that drawing, pointers and layout need not search for it.</summary>
public partial class UIRect
{
    /// <summary>Whether what hangs below it is drawn as if it stood on a whole pixel: kept pixels are then copied as they are, which is far quicker.</summary>
    public bool MovesByWholePixels { get; set; }

    internal Graphic Graphic;
    internal Canvas Canvas;
    internal CanvasGroup CanvasGroup;
    internal ClipMask Mask;
    internal LayoutGroup LayoutGroup;
    internal LayoutElement LayoutElement;
    internal SizeFitter SizeFitter;

    /// <summary>The size that the layout group above last gave or found; not a number when it took no notice of this.</summary>
    internal Vector2 ArrangedSize = Layout.Unarranged;

    /// <summary>The size to which its own children were arranged.</summary>
    internal Vector2 LaidOutSize = Layout.Unarranged;

    /// <summary>Whether it waits to be arranged.</summary>
    internal bool IsDirty;

    private Vector2 knownSize, knownPivot;
    private bool isWatched;

    internal UIRect Above => Parent as UIRect;

    /// <summary>Has the layout look at this rectangle, as somebody may depend on its size.</summary>
    private void Watch()
    {
        if (isWatched) return;
        if (Graphic is null && LayoutGroup is null && SizeFitter is null && Resized is null && Parent is not UIRect { LayoutGroup: not null }) return;
        isWatched = true;
        Layout.Watch(this);
    }

    /// <summary>Tells whoever depends on the size if it changed.</summary>
    internal void Report()
    {
        isWatched = false;
        if (this == null) return;
        if (Above is { LayoutGroup: not null } above)
        {
            bool isArranged = !float.IsNaN(ArrangedSize.X);
            if (isArranged != SceneObject.IsActive || isArranged && ArrangedSize != Size) Layout.MarkDirty(above);
        }
        if (knownSize == Size && knownPivot == Pivot) return;
        (knownSize, knownPivot) = (Size, Pivot);
        if (!SceneObject.IsActiveInHierarchy) return;
        if (Graphic is not null) Graphic.CallResized();
        if ((LayoutGroup is not null || SizeFitter is not null) && LaidOutSize != Size) Layout.MarkDirty(this);
        Guard.CallEach(Resized);
    }

    protected internal override void ChildrenChanged()
    {
        if (LayoutGroup is not null) Layout.MarkDirty(this);
    }
}
