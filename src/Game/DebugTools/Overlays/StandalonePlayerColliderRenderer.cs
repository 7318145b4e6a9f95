/*
 * Shows colliders and selectables as line objects while a Boolean variable is on. Initialize ties
 * the variable to SetActive, which starts or stops the Refresh coroutine. Each round of Refresh
 * destroys the previous lines and camera, then builds new ones through Draw, so shapes that
 * appeared or went away since are caught up with. The lines sit on a layer of their own, which the
 * overlay camera draws and the game's camera leaves out.
 */
using System.Collections;
using System.Numerics;
using Engine.Colliders;
using Engine.Drawing;
using Engine.Interface;
using Game.Core;
using Game.Core.Bootstrap;
using Game.Variables;

namespace Game.DebugTools.Overlays;

/// <summary>Outlines every collider and everything that can be pressed. The lines hang on what they outline, and move with it.</summary>
public sealed class StandalonePlayerColliderRenderer : PreloadedAsset
{
    /// <summary>
    /// Layers.Find and Layers.MaskOf both look the layer up by this name, so it has to match the
    /// project's layer.
    /// </summary>
    private const string LayerName = "Debug Tools";
    private const int CirclePoints = 16;
    /// <summary>On a canvas, which is measured in screen units whatever the camera sees.</summary>
    private const float SelectableWidth = 3;

    /// <summary>
    /// A pause in seconds between two rounds, not a frequency: 2 rebuilds half as often as 1.
    /// Refresh reads it once, when it starts.
    /// </summary>
    [Field] private float refreshRate = 1;
    [Field] private BoolVariable showCollidersVariable;
    [Field] private Material colliderMaterial, selectableMaterial;

    private readonly List<SceneObject> lines = [];
    private Camera overlay;
    private Routine refreshing;

    public bool IsActive => refreshing != null;

    public override void Initialize() => showCollidersVariable.Follow(this, SetActive);

    public void SetActive(bool active)
    {
        // A second start would overwrite the handle in refreshing, and the first coroutine could
        // no longer be stopped.
        if (active == IsActive) return;
        if (active) refreshing = CoroutineSurrogate.StartCoroutine(Refresh());
        else
        {
            CoroutineSurrogate.StopAndClear(ref refreshing);
            Clear();
        }
    }

    private IEnumerator Refresh()
    {
        for (WaitRealSeconds pause = new(refreshRate); ;)
        {
            Clear();
            if (Camera.Main != null) Draw(Camera.Main);
            yield return pause;
        }
    }

    private void Clear()
    {
        foreach (SceneObject line in lines) DestroyNow(line);
        lines.Clear();
        if (overlay != null) DestroyNow(overlay.SceneObject);
    }

    private void Draw(Camera gameCamera)
    {
        BuildOverlay(gameCamera);
        // The width follows the camera's size, so lines look equally thick at any zoom: a size of
        // 200 gives 1, a size of 100 gives 0.5.
        float width = gameCamera.OrthographicSize * 0.5f / 100;
        // The points are relative to the collider, as the line becomes its child. An offset of (1,
        // 0) and a size of (2, 4) put the lowest corner at (0, -2).
        foreach (BoxCollider box in Active<BoxCollider>()) Outline(box, colliderMaterial, width, Shapes.Corners(new(box.Offset - box.Size / 2, box.Size)));
        foreach (CircleCollider circle in Active<CircleCollider>())
            Outline(circle, colliderMaterial, width, Shapes.Circle(circle.Offset, circle.Radius, CirclePoints));
        foreach (EdgeCollider edge in Active<EdgeCollider>()) Outline(edge, colliderMaterial, width, edge.Points.Select(point => point + edge.Offset));
        foreach (Selectable selectable in Active<Selectable>())
            Outline(selectable, selectableMaterial, SelectableWidth, Shapes.Corners(selectable.UIRect.Rect));
    }

    /// <summary>A camera that sees what the game's does, and draws only the lines, on top of its picture.</summary>
    private void BuildOverlay(Camera gameCamera)
    {
        overlay = Attach("Debug Camera", gameCamera).AddComponent<Camera>();
        overlay.Transform.LocalPosition = Vector3.UnitZ;
        overlay.OrthographicSize = gameCamera.OrthographicSize;
        overlay.Viewport = gameCamera.Viewport;
        // The higher depth puts this camera after the game's, and clearing only depth keeps the
        // picture beneath.
        overlay.Depth = gameCamera.Depth + 1;
        overlay.Clear = CameraClear.DepthOnly;
        overlay.LayerMask = Layers.MaskOf(LayerName);
        // Without this the game's camera would draw the lines too. Clearing a bit that is already
        // clear does nothing, so each round may repeat it.
        gameCamera.LayerMask &= ~overlay.LayerMask;
    }

    private void Outline(Component shape, Material material, float width, IEnumerable<Vector2> points)
    {
        LineRenderer line = Attach("Debug Renderer", shape).AddComponent<LineRenderer>();
        (line.Material, line.Width, line.IsClosed) = (material, width, true);
        line.Points.AddRange(points);
        lines.Add(line.SceneObject);
    }

    /// <summary>
    /// Used for the camera as well as the lines; a line left off this layer would be missed by the
    /// overlay.
    /// </summary>
    private static SceneObject Attach(string name, Component parent)
    {
        SceneObject child = SceneObject.CreateWith<Transform>(name, parent.Transform);
        child.Layer = Layers.Find(LayerName);
        return child;
    }

    /// <summary>
    /// Gathered into an array before the caller's loop starts to attach new objects. The test is on
    /// the scene object, not on whether the component itself is enabled.
    /// </summary>
    private static T[] Active<T>() where T : Behaviour => [.. Loaded.All<T>().Where(static shape => shape.SceneObject.IsActiveInHierarchy)];
}
