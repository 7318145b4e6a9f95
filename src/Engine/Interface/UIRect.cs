using System.Numerics;
using Engine.Drawing;
using Engine.Objects;

namespace Engine.Interface;

/// <summary>
/// The placement of an interface element: a rectangle held by anchors, which are points of the rectangle above it.
/// Where the anchors lie apart, the element stretches with them.
/// </summary>
public partial class UIRect : Transform
{
    private static readonly Vector2 middle = new(0.5f, 0.5f);

    private Vector2 anchorMin = middle, anchorMax = middle, pivot = middle, anchoredPosition, sizeDelta = new(100, 100);
    private float depth;

    // Derived from the above and the rectangle above when next asked for.
    private Vector2 size, place;
    private bool isPlaced;

    /// <summary>The lower left anchor, as a share of the rectangle above: (0, 0) bottom left, (1, 1) top right.</summary>
    public Vector2 AnchorMin { get => anchorMin; set => Change(ref anchorMin, value); }
    public Vector2 AnchorMax { get => anchorMax; set => Change(ref anchorMax, value); }
    /// <summary>The point of the rectangle that is placed, and about which it turns and scales.</summary>
    public Vector2 Pivot { get => pivot; set => Change(ref pivot, value); }
    /// <summary>The pivot as seen from the anchors.</summary>
    public Vector2 AnchoredPosition { get => anchoredPosition; set => Change(ref anchoredPosition, value); }
    /// <summary>How much larger the rectangle is than the space between its anchors.</summary>
    public Vector2 SizeDelta { get => sizeDelta; set => Change(ref sizeDelta, value); }

    /// <summary>The lower left corner as seen from the lower left anchor.</summary>
    public Vector2 OffsetMin
    {
        get => anchoredPosition - sizeDelta * pivot;
        set
        {
            Vector2 change = value - OffsetMin;
            sizeDelta -= change;
            anchoredPosition += change * (Vector2.One - pivot);
            MarkChanged();
        }
    }

    /// <summary>The upper right corner as seen from the upper right anchor.</summary>
    public Vector2 OffsetMax
    {
        get => anchoredPosition + sizeDelta * (Vector2.One - pivot);
        set
        {
            Vector2 change = value - OffsetMax;
            sizeDelta += change;
            anchoredPosition += change * pivot;
            MarkChanged();
        }
    }

    /// <summary>Width and height. Setting them keeps the anchors.</summary>
    public Vector2 Size
    {
        get
        {
            Resolve();
            return size;
        }
        set => SizeDelta = value - AreaAbove.Size * (anchorMax - anchorMin);
    }

    public float Width
    {
        get => Size.X;
        set => Size = new(value, Size.Y);
    }

    public float Height
    {
        get => Size.Y;
        set => Size = new(Size.X, value);
    }

    /// <summary>The rectangle in local units, where the pivot is (0, 0).</summary>
    public Rectangle Rect => new(-Size * pivot, size);

    public override Vector3 LocalPosition
    {
        get
        {
            Resolve();
            return new(place, depth);
        }
        set
        {
            Resolve();
            anchoredPosition += new Vector2(value.X, value.Y) - place;
            depth = value.Z;
            MarkChanged();
        }
    }

    /// <summary>Raised before the next layout after the rectangle's size changed.</summary>
    public event Action Resized;

    /// <summary>Fills in the corners in world units: bottom left, top left, top right, bottom right.</summary>
    public void GetWorldCorners(Span<Vector3> corners)
    {
        GetLocalCorners(corners);
        Matrix4x4 toWorld = ToWorld;
        for (int i = 0; i < 4; i++) corners[i] = Vector3.Transform(corners[i], toWorld);
    }

    /// <summary>Fills in the corners in local units: bottom left, top left, top right, bottom right.</summary>
    public void GetLocalCorners(Span<Vector3> corners)
    {
        Rectangle rect = Rect;
        corners[0] = new(rect.Left, rect.Bottom, 0);
        corners[1] = new(rect.Left, rect.Top, 0);
        corners[2] = new(rect.Right, rect.Top, 0);
        corners[3] = new(rect.Right, rect.Bottom, 0);
    }

    /// <summary>Makes the rectangle cover the one above it, less a margin.</summary>
    public void Stretch(float margin = 0)
    {
        anchorMin = Vector2.Zero;
        anchorMax = Vector2.One;
        anchoredPosition = (middle - pivot) * 2 * margin;
        sizeDelta = new(-2 * margin);
        MarkChanged();
    }

    /// <summary>Holds the rectangle by the upper left corner of the one above it, along one axis.</summary>
    internal void PlaceFromTopLeft(Axis axis, float start, float length)
    {
        int i = (int)axis;
        float anchor = i;
        Vector2 oldMin = anchorMin, oldMax = anchorMax, oldPosition = anchoredPosition, oldDelta = sizeDelta;
        anchorMin[i] = anchorMax[i] = anchor;
        sizeDelta[i] = length;
        anchoredPosition[i] = axis == Axis.X ? start + length * pivot.X : -start - length * (1 - pivot.Y);
        if (oldMin != anchorMin || oldMax != anchorMax || oldPosition != anchoredPosition || oldDelta != sizeDelta) MarkChanged();
    }

    protected internal override void MarkChanged()
    {
        isPlaced = false;
        Watch();
        base.MarkChanged();
    }

    protected internal override void CopyPlacement(Transform other)
    {
        base.CopyPlacement(other);
        if (other is not UIRect original) return;
        (anchorMin, anchorMax, pivot) = (original.anchorMin, original.anchorMax, original.pivot);
        (anchoredPosition, sizeDelta, depth) = (original.anchoredPosition, original.sizeDelta, original.depth);
        isPlaced = false;
    }

    private Rectangle AreaAbove => Parent is UIRect above ? above.Rect : default;

    private void Change(ref Vector2 field, Vector2 value)
    {
        if (field == value) return;
        field = value;
        MarkChanged();
    }

    private void Resolve()
    {
        if (isPlaced) return;
        Rectangle area = AreaAbove;
        size = area.Size * (anchorMax - anchorMin) + sizeDelta;
        place = area.Min + area.Size * (anchorMin + (anchorMax - anchorMin) * pivot) + anchoredPosition;
        isPlaced = true;
    }
}
