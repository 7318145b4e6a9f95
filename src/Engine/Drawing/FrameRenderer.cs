/*
 * Keeps the lists of active cameras, world renderers and canvases, which objects join and leave
 * through Add and Remove, and draws them once per frame. Draw sorts the lists, then runs DrawAll
 * once, or a second time when the damage tracker names tiles to repair. Within DrawAll each camera
 * merges its renderers and canvases by sorting order, and the canvases without a camera follow.
 * The code relies on that sort: LowestSeen is an index into the canvas list, and DrawCanvases
 * walks it only forwards.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Engine.Objects;
using Engine.Running;
using SkiaSharp;

namespace Engine.Drawing;

/// <summary>Draws a frame: each camera's world and canvases by sorting order, then the canvases that lie over all of them.</summary>
[StartHooks]
internal static class FrameRenderer
{
    private sealed class State
    {
        public readonly Painter Painter = new();
        public readonly List<Camera> Cameras = [];
        public readonly List<WorldRenderer> Renderers = [];
        public readonly List<ICanvasRenderer> Canvases = [];
    }

    private static readonly PerRun<State> state = new(static () => new State());

    /// <summary>The active cameras in the order in which they draw.</summary>
    public static ReadOnlySpan<Camera> Cameras
    {
        get
        {
            // The span looks straight into the list, so sorting it reorders the list itself. Don't
            // hold on to it while cameras are added or removed.
            Span<Camera> cameras = CollectionsMarshal.AsSpan(state.Value.Cameras);
            SortSteadily(cameras, static (a, b) => a.Depth > b.Depth);
            return cameras;
        }
    }

    /// <summary>Whether what is still hidden is being drawn on other threads.</summary>
    public static bool IsDrawingAhead => state.Value.Painter.IsDrawingAhead;

    /// <summary>The topmost canvas that hides all below it, or -1.</summary>
    public static int LowestSeen => state.Value.Canvases.FindLastIndex(static canvas => canvas.HidesAllBelow && canvas.Camera == null);

    public static void Add(ICanvasRenderer canvas) => state.Value.Canvases.Add(canvas);
    public static void Remove(ICanvasRenderer canvas) => state.Value.Canvases.Remove(canvas);

    internal static void Add(Camera camera) => state.Value.Cameras.Add(camera);
    internal static void Remove(Camera camera) => state.Value.Cameras.Remove(camera);
    internal static void Add(WorldRenderer renderer) => state.Value.Renderers.Add(renderer);
    internal static void Remove(WorldRenderer renderer) => state.Value.Renderers.Remove(renderer);

    /// <summary>Draws everything onto a surface as large as the host's pixel size; where that keeps its picture, only what has changed.</summary>
    public static void Draw(SKCanvas surface)
    {
        State all = state.Value;
        // At equal sorting order the larger z is drawn first, so the smaller z ends up on top.
        SortSteadily(CollectionsMarshal.AsSpan(all.Renderers), static (a, b) =>
            a.SortingOrder != b.SortingOrder ? a.SortingOrder > b.SortingOrder : a.Transform.Position.Z < b.Transform.Position.Z);
        SortSteadily(CollectionsMarshal.AsSpan(all.Canvases), static (a, b) => a.SortingOrder > b.SortingOrder);

        Damage damage = Run.Host.Damage;
        damage?.Begin(surface.DeviceClipBounds.Size);
        int untouched = surface.Save();
        all.Painter.Begin(surface, Screen.PixelSize.Y, Screen.PixelsPerUnit, damage);
        Matrix3x2 screen = all.Painter.View;
        DrawAll(all.Painter, screen, all);
        // With a tracker, the first pass notes what lies where, and draws at once only if much is
        // changing. The second pass must issue the same things in the same order, now limited to
        // the changed tiles. Without a tracker, or when nothing is left to repair, one pass is
        // enough.
        if (damage?.FindRepairs() is { } repairs)
        {
            all.Painter.Repair(surface, repairs);
            DrawAll(all.Painter, screen, all);
        }
        surface.RestoreToCount(untouched);
    }

    private static void DrawAll(Painter painter, Matrix3x2 screen, State all)
    {
        int lowestSeen = LowestSeen;
        painter.IsHidden = false;
        // Black is laid down while IsHidden is still false, because no camera will visibly clear
        // the screen when there is none or when a canvas covers them all.
        if (all.Cameras.Count == 0 || lowestSeen >= 0) painter.Clear(Color.Black);
        painter.IsHidden = lowestSeen >= 0;
        foreach (Camera camera in Cameras) Draw(camera, painter, screen, all);
        painter.View = screen;
        for (int i = 0; i < all.Canvases.Count; i++)
        {
            // The covering canvas itself is shown: with lowestSeen 2, canvases 0 and 1 are hidden,
            // 2 and later are not.
            painter.IsHidden = i < lowestSeen;
            DrawCanvas(all.Canvases[i], null, painter);
        }
    }

    private static void Draw(Camera camera, Painter painter, Matrix3x2 screen, State all)
    {
        // The viewport clip is given in screen units, so it has to be pushed before the view
        // changes to the camera's world.
        painter.View = painter.Matrix = screen;
        Rectangle view = camera.Viewport;
        painter.PushClip(new(view.Min * Screen.Size, view.Size * Screen.Size));
        if (camera.Clear == CameraClear.Color) painter.Clear(camera.Background);
        painter.View = camera.WorldToScreenMatrix * screen;
        Rectangle seen = camera.WorldView;
        int canvas = 0;
        foreach (WorldRenderer renderer in CollectionsMarshal.AsSpan(all.Renderers))
        {
            if (!camera.LayerMask.Contains(renderer.SceneObject.Layer) || renderer.IsOnCanvas || !renderer.WorldBounds.Overlaps(seen)) continue;
            // Canvases of a lower order go first, and those of an equal order come after the
            // renderer. With canvases at 0 and 5 and renderers at 0, 5 and 7, the result is
            // renderer 0, canvas 0, renderer 5, canvas 5, renderer 7.
            DrawCanvases(camera, renderer.SortingOrder, ref canvas, painter, all);
            renderer.DrawInPlace(painter);
        }
        DrawCanvases(camera, int.MaxValue, ref canvas, painter, all);
        painter.PopClip();
    }

    /// <summary>Draws the camera's next canvases whose sorting order is below a limit.</summary>
    private static void DrawCanvases(Camera camera, int below, ref int next, Painter painter, State all)
    {
        // The index also moves past canvases of other cameras, which DrawCanvas skips; each camera
        // starts again from 0.
        for (; next < all.Canvases.Count && all.Canvases[next].SortingOrder < below; next++) DrawCanvas(all.Canvases[next], camera, painter);
    }

    private static void DrawCanvas(ICanvasRenderer canvas, Camera camera, Painter painter)
    {
        // A null camera selects the canvases that lie over everything.
        if (canvas.Camera != camera) return;
        painter.Matrix = painter.View;
        painter.Alpha = 1;
        canvas.Draw(painter);
        painter.Alpha = 1;
    }

    /// <summary>Sorts a list that is nearly in order already, without changing the order of equals.</summary>
    private static void SortSteadily<T>(Span<T> items, Func<T, T, bool> isAfter)
    {
        // An insertion sort, which takes a single pass over a list already in order. The
        // comparison must be false for equals, or they would swap places every frame.
        for (int i = 1; i < items.Length; i++)
        {
            T item = items[i];
            int place = i;
            for (; place > 0 && isAfter(items[place - 1], item); place--) items[place] = items[place - 1];
            items[place] = item;
        }
    }

    [BeforeFirstScene]
    private static void Join() => FramePhases.SetDraw(Draw);
}
