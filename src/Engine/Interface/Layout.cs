using System.Numerics;
using Engine.Running;

namespace Engine.Interface;

/// <summary>When, within a layout, an <see cref="ICanvasElement"/> is called.</summary>
public enum LayoutStage { Before, After }

/// <summary>Wants to be called around the next layout. See <see cref="Layout.Register"/>.</summary>
public interface ICanvasElement
{
    void Rebuild(LayoutStage stage);
}

/// <summary>
/// Brings the interface in order once per frame, after all else has moved: tells elements that their size changed,
/// then arranges the groups that are out of date. When nothing changed it does nothing.
/// </summary>
public static class Layout
{
    /// <summary>Groups that keep changing each other are given up for this frame.</summary>
    private const int MostRounds = 12;

    internal static readonly Vector2 Unarranged = new(float.NaN);

    private sealed class State
    {
        public List<UIRect> Watched = [], Reporting = [], Dirty = [], Arranging = [];
        public List<ICanvasElement> Elements = [], Called = [];
        public bool IsRunning;
        public int Stamp;
    }

    private static readonly PerRun<State> state = new(static () => new State());

    /// <summary>Whether a layout is under way.</summary>
    public static bool IsRunning => state.Value.IsRunning;

    /// <summary>Grows with every group that is arranged, so that one measurement serves the whole of it.</summary>
    internal static int Stamp => state.Value.Stamp;

    /// <summary>Has the element called around the next layout, once.</summary>
    public static void Register(ICanvasElement element)
    {
        if (!state.Value.Elements.Contains(element)) state.Value.Elements.Add(element);
    }

    public static void Unregister(ICanvasElement element) => state.Value.Elements.Remove(element);

    /// <summary>Has the group that a rectangle belongs to arranged in the next layout.</summary>
    public static void MarkDirty(UIRect rect)
    {
        if (rect == null) return;
        UIRect root = rect;
        while (root.Above is { } above && (above.LayoutGroup is not null || above.SizeFitter is not null)) root = above;
        if (root.LayoutGroup is null && root.SizeFitter is null) return;
        if (root.IsDirty) return;
        root.IsDirty = true;
        state.Value.Dirty.Add(root);
    }

    /// <summary>Arranges a rectangle and everything below it at once.</summary>
    public static void RebuildNow(UIRect rect)
    {
        state.Value.Stamp++;
        Arrange(rect, Axis.X);
        state.Value.Stamp++;
        Arrange(rect, Axis.Y);
    }

    /// <summary>Does now what is otherwise done at the end of the frame.</summary>
    public static void Run()
    {
        State now = state.Value;
        if (now.IsRunning) return;
        now.IsRunning = true;
        try
        {
            Canvas.FitAll();
            (now.Called, now.Elements) = (now.Elements, now.Called);
            Call(now.Called, LayoutStage.Before);
            for (int round = 0; round < MostRounds; round++)
            {
                (now.Reporting, now.Watched) = (now.Watched, now.Reporting);
                foreach (UIRect rect in now.Reporting) rect.Report();
                now.Reporting.Clear();
                if (now.Dirty.Count == 0 && now.Watched.Count == 0) break;
                (now.Arranging, now.Dirty) = (now.Dirty, now.Arranging);
                foreach (UIRect root in now.Arranging)
                {
                    root.IsDirty = false;
                    if (root == null || !root.SceneObject.IsActiveInHierarchy) continue;
                    try
                    {
                        RebuildNow(root);
                    }
                    catch (Exception fault)
                    {
                        Log.Exception(fault);
                    }
                }
                now.Arranging.Clear();
            }
            Call(now.Called, LayoutStage.After);
            now.Called.Clear();
        }
        finally
        {
            now.IsRunning = false;
        }
    }

    internal static void Watch(UIRect rect) => state.Value.Watched.Add(rect);

    /// <summary>The room a rectangle asks for.</summary>
    internal static Extent Measure(UIRect rect, Axis axis)
    {
        Extent extent = default;
        if (rect.LayoutGroup is not null) extent = rect.LayoutGroup.MeasureOnce(axis);
        if (rect.Graphic is not null) extent = Extent.Max(extent, rect.Graphic.Measure(axis));
        return rect.LayoutElement is null ? extent : rect.LayoutElement.Apply(extent, axis);
    }

    private static void Arrange(UIRect rect, Axis axis)
    {
        if (rect.SizeFitter is not null) rect.SizeFitter.Fit(axis);
        if (rect.LayoutGroup is not null) rect.LayoutGroup.Arrange(axis);
        rect.LaidOutSize[(int)axis] = rect.Size[(int)axis];
        foreach (Objects.Transform child in rect.Children)
            if (child is UIRect below && below.SceneObject.IsActive) Arrange(below, axis);
    }

    private static void Call(List<ICanvasElement> elements, LayoutStage stage)
    {
        foreach (ICanvasElement element in elements)
        {
            try
            {
                element.Rebuild(stage);
            }
            catch (Exception fault)
            {
                Log.Exception(fault);
            }
        }
    }
}
