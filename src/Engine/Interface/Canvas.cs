using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using Engine.Running;

namespace Engine.Interface;

public enum CanvasMode
{
    /// <summary>Over everything else; a world unit is then a unit of the screen.</summary>
    Overlay,
    /// <summary>In the world, filling what a camera sees at a distance.</summary>
    Camera,
    /// <summary>In the world where it is put, in the size it is given.</summary>
    World,
}

/// <summary>
/// A sheet of interface that fills the screen. A canvas inside another one is part of it, unless it
/// overrides the sorting; either can be switched off on its own.
/// </summary>
[StandsOn(typeof(UIRect))]
public sealed class Canvas : Behaviour, ICanvasRenderer
{
    [Field] private CanvasMode mode;
    [Field(Optional = true)] private Camera camera;
    [Field] private int sortingOrder;
    [Field] private bool overrideSorting;
    [Field] private float planeDistance = 100;
    [Field] private float scaleFactor = 1;
    // The game's pictures are drawn for a screen of 1280 units, two thirds of the least one here.
    [Field] private float referencePixelsPerUnit = 150;

    private static readonly PerRun<List<Canvas>> active = new(static () => []);

    private (Vector3, Quaternion, float) placement;
    private int firstFrame;

    public CanvasMode Mode { get => mode; set => mode = value; }

    /// <summary>The camera that shows a canvas in the world, the main one unless set; null if it lies over everything.</summary>
    public Camera Camera
    {
        get
        {
            Canvas root = Root;
            if (root.mode == CanvasMode.Overlay) return null;
            return root.camera != null ? root.camera : Drawing.Camera.Main;
        }
        set => camera = value;
    }

    /// <summary>Canvases of one camera, and those over all, are drawn from the lowest to the highest.</summary>
    public int SortingOrder
    {
        get => IsSeparate ? sortingOrder : Outer.SortingOrder;
        set => sortingOrder = value;
    }

    /// <summary>To be set while the canvas covers the whole screen with a solid colour.</summary>
    public bool HidesAllBelow { get; set; }

    /// <summary>Whether a canvas inside another one is sorted on its own.</summary>
    public bool OverrideSorting { get => overrideSorting; set => overrideSorting = value; }
    /// <summary>How far in front of its camera a canvas stands.</summary>
    public float PlaneDistance { get => planeDistance; set => planeDistance = value; }

    /// <summary>Screen units that one unit of this canvas covers.</summary>
    public float ScaleFactor
    {
        get => Root.scaleFactor;
        set => scaleFactor = value > 0 ? value : 1;
    }

    /// <summary>Picture pixels that cover one unit, for a picture of as many pixels to a unit.</summary>
    public float ReferencePixelsPerUnit
    {
        get => Root.referencePixelsPerUnit;
        set => referencePixelsPerUnit = value > 0 ? value : 100;
    }

    public UIRect UIRect => (UIRect)Transform;

    /// <summary>The outermost canvas around this one, or itself.</summary>
    public Canvas Root => Outer is { } outer ? outer.Root : this;

    /// <summary>The active canvases that are drawn on their own, from the lowest to the highest.</summary>
    internal static IReadOnlyList<Canvas> Active => active.Value;

    /// <summary>Whether it became active in this frame.</summary>
    internal bool IsNew => firstFrame == Time.Frame;

    internal bool IsSeparate => overrideSorting || Outer == null;

    internal static Canvas Above(Transform transform) => transform.SceneObject.GetComponentInParent<Canvas>(true);

    /// <summary>Fits all canvases to the screen and to their cameras, and sorts them.</summary>
    internal static void FitAll()
    {
        List<Canvas> canvases = active.Value;
        for (int i = 0; i < canvases.Count; i++)
        {
            canvases[i].Fit();
            for (int k = i; k > 0 && canvases[k - 1].IsAbove(canvases[k]); k--) (canvases[k - 1], canvases[k]) = (canvases[k], canvases[k - 1]);
        }
    }

    void ICanvasRenderer.Draw(Painter painter)
    {
        if (IsSeparate) CanvasPainting.Draw(this, painter);
    }

    protected override void Initialize() => Fit();

    internal override void Connect()
    {
        UIRect.Canvas = this;
        firstFrame = Time.Frame;
        active.Value.Add(this);
        FrameRenderer.Add(this);
    }

    internal override void Disconnect()
    {
        active.Value.Remove(this);
        FrameRenderer.Remove(this);
    }

    internal override void Retire()
    {
        base.Retire();
        if (UIRect.Canvas == this) UIRect.Canvas = null;
    }

    private bool IsAbove(Canvas other)
    {
        float depth = Depth, otherDepth = other.Depth;
        return depth != otherDepth ? depth > otherDepth : SortingOrder > other.SortingOrder;
    }

    /// <summary>The depth of the camera; what lies over everything is above all of them.</summary>
    private float Depth => Camera is { } seenBy && seenBy != null ? seenBy.Depth : float.PositiveInfinity;

    private Canvas Outer => Transform.Parent is { } parent ? Above(parent) : null;

    private void Fit()
    {
        if (mode == CanvasMode.World || Outer != null) return;
        if (GetComponent<CanvasScaler>() is { Enabled: true } scaler) scaler.Apply(this);
        UIRect rect = UIRect;
        rect.AnchorMin = rect.AnchorMax = rect.Pivot = new(0.5f);
        rect.SizeDelta = Screen.Size / scaleFactor;
        if (Camera is { } seenBy && seenBy != null)
        {
            Transform eye = seenBy.Transform;
            Place(eye.Position + new Vector3(0, 0, planeDistance), eye.Rotation, scaleFactor * 2 * seenBy.OrthographicSize / Screen.Height);
        }
        else Place(new(Screen.Size / 2, 0), Quaternion.Identity, scaleFactor);
    }

    private void Place(Vector3 position, Quaternion rotation, float scale)
    {
        if (placement == (position, rotation, scale)) return;
        placement = (position, rotation, scale);
        float above = Transform.Parent is null ? 1 : Transform.Parent.LossyScale.X;
        Transform.LocalScale = new(above == 0 ? scale : scale / above);
        Transform.Rotation = rotation;
        Transform.Position = position;
    }
}
