using System.Numerics;
using Engine.Drawing;
using Engine.Hosting;
using Engine.Objects;
using Engine.Running;

namespace Engine.Interface;

/// <summary>
/// Takes what pointers do to the topmost object under them, and there to the nearest one, going upwards, that
/// handles that kind of event.
/// </summary>
public static class EventSystem
{
    // In inches: what a hand that clicks does not notice.
    private const float Tremble = 0.03f;
    // In screen units and seconds: how far apart the two presses of a double-click are at most.
    private const float DoubleClickDistance = 50, DoubleClickTime = 0.5f;

    private sealed class State
    {
        public readonly List<Press> Presses = [];
        public readonly PointerEvent Hover = new();
        public SceneObject Hovered, Selected;
        public float DragThreshold = 10;
        public bool HasPointer;
        public (SceneObject Target, Vector2 Place, float Time) LastClick;
        public bool IgnoresSecondPress;
        /// <summary>The second press that is being ignored. Once it goes further than a double-click does, it counts.</summary>
        public InputEvent? Ignored;
    }

    /// <summary>A finger that is down, or the mouse's main button, and who deals with it.</summary>
    private sealed class Press(PointerEvent pointer)
    {
        public readonly PointerEvent Pointer = pointer;
        public SceneObject ForUp, ForClick, ForDrag;

        /// <summary>Whether who deals with it is still there, with nothing above.</summary>
        public bool IsWithinReach =>
            (ForDrag ?? ForUp ?? ForClick) is { IsActiveInHierarchy: true } holder
            && !CanvasGroup.IsCoveredAt(holder.Transform) && !HitTest.IsCovered(holder, Pointer.PressPosition);
    }

    private static readonly PerRun<State> state = new(static () => new State());

    /// <summary>How far, in screen units, a press moves before it becomes a drag. In a small window it is as far as a hand trembles.</summary>
    public static float DragThreshold
    {
        get => state.Value.DragThreshold;
        set => state.Value.DragThreshold = value;
    }

    /// <summary>The control that was used last, or null.</summary>
    public static SceneObject Selected
    {
        get => state.Value.Selected is { } selected && selected != null ? selected : null;
        set
        {
            SceneObject old = Selected;
            if (old == value) return;
            state.Value.Selected = value;
            if (old != null) Send<IDeselect>(old, null, static (handler, _) => handler.OnDeselect());
            if (value != null) Send<ISelect>(value, null, static (handler, _) => handler.OnSelect());
        }
    }

    /// <summary>What the last click hit, whether or not it answers to clicks. Null if that is gone.</summary>
    public static SceneObject LastClicked => state.Value.LastClick.Target is { } clicked && clicked != null ? clicked : null;

    /// <summary>
    /// If the last click turns out to be a double-click, its second press does nothing. For what appears or vanishes under the pointer: the
    /// player has not seen yet what lies there now.
    /// </summary>
    public static void IgnoreSecondPress() => state.Value.IgnoresSecondPress = true;

    internal static void Process()
    {
        State now = state.Value;
        CancelWhere(static press => !press.IsWithinReach);
        foreach (InputEvent input in Input.Input.Events)
        {
            switch (input.Kind)
            {
                case InputKind.PointerDown when input.Button == PointerButton.Primary:
                    Begin(now, input);
                    break;
                case InputKind.PointerMove:
                    Move(now, input.Pointer, Screen.FromPixels(input.Position));
                    break;
                case InputKind.PointerUp when input.Button == PointerButton.Primary:
                    End(now, input);
                    break;
                case InputKind.Scroll:
                    Scroll(input);
                    break;
            }
            now.HasPointer |= input is { Kind: InputKind.PointerDown or InputKind.PointerMove, Pointer: 0 };
        }
        if (now.HasPointer) Hover(now);
    }

    /// <summary>Ends all presses, as when the window loses the player's hands. Each is told that it was not let go.</summary>
    internal static void CancelAll()
    {
        state.Value.Ignored = null;
        CancelWhere(static _ => true);
    }

    private static void Begin(State now, in InputEvent input)
    {
        int id = input.Pointer;
        CancelWhere(press => press.Pointer.PointerId == id); // its release never came
        Vector2 position = Screen.FromPixels(input.Position);
        if (now.IgnoresSecondPress && Time.RealNow < now.LastClick.Time + DoubleClickTime
            && Vector2.Distance(position, now.LastClick.Place) < DoubleClickDistance)
        {
            now.Ignored = input;
            return;
        }
        now.IgnoresSecondPress = false;
        SceneObject target = FindTarget(position, out Camera camera);
        Press press = new(new()
        {
            PointerId = id,
            Position = position,
            PressPosition = position,
            PressCamera = camera,
            Target = target,
            PressTarget = target,
        });
        now.Presses.Add(press);

        SceneObject selected = FindHandler<ISelect>(target);
        if (selected != Selected) Selected = selected;
        press.ForUp = FindHandler<IPointerUp>(target);
        press.ForClick = FindHandler<IPointerClick>(target);
        press.ForDrag = FindHandler<IDrag>(target);
        Send<IPointerDown>(FindHandler<IPointerDown>(target), press.Pointer, static (handler, pointer) => handler.OnPointerDown(pointer));
        Send<IPotentialDrag>(press.ForDrag, press.Pointer, static (handler, pointer) => handler.OnPotentialDrag(pointer));
    }

    private static void Move(State now, int id, Vector2 position)
    {
        if (now.Ignored is { } ignored && ignored.Pointer == id && Vector2.Distance(position, Screen.FromPixels(ignored.Position)) >= DoubleClickDistance)
        {
            (now.Ignored, now.IgnoresSecondPress) = (null, false);
            Begin(now, ignored);
        }
        for (int i = 0; i < now.Presses.Count; i++)
        {
            Press press = now.Presses[i];
            PointerEvent pointer = press.Pointer;
            if (pointer.PointerId != id || pointer.Position == position) continue;
            pointer.Delta = position - pointer.Position;
            pointer.Position = position;
            if (press.ForDrag == null) continue;
            if (!pointer.IsDragging)
            {
                if (Vector2.Distance(position, pointer.PressPosition) < MathF.Max(now.DragThreshold, Tremble * Screen.Dpi)) continue;
                pointer.IsDragging = true;
                press.ForClick = null;
                Send<IBeginDrag>(press.ForDrag, pointer, static (handler, pointer) => handler.OnBeginDrag(pointer));
                if (press.ForUp != press.ForDrag)
                {
                    SendUp(press.ForUp, pointer);
                    press.ForUp = null;
                }
            }
            Send<IDrag>(press.ForDrag, pointer, static (handler, pointer) => handler.OnDrag(pointer));
        }
    }

    private static void End(State now, in InputEvent input)
    {
        Vector2 position = Screen.FromPixels(input.Position);
        Move(now, input.Pointer, position);
        now.Ignored = null;
        for (int i = 0; i < now.Presses.Count; i++)
        {
            Press press = now.Presses[i];
            PointerEvent pointer = press.Pointer;
            if (pointer.PointerId != input.Pointer) continue;
            now.Presses.RemoveAt(i);
            if (!pointer.IsDragging) (now.LastClick, now.IgnoresSecondPress) = ((pointer.PressTarget, position, Time.RealNow), false);
            pointer.IsCancelled = !press.IsWithinReach;
            pointer.Target = FindTarget(position, out _);
            SendUp(press.ForUp, pointer);
            if (!pointer.IsCancelled && press.ForClick != null && FindHandler<IPointerClick>(pointer.Target) == press.ForClick)
                Send<IPointerClick>(press.ForClick, pointer, static (handler, pointer) => handler.OnPointerClick(pointer));
            EndDrag(press);
            return;
        }
    }

    private static void CancelWhere(Predicate<Press> isLost)
    {
        List<Press> presses = state.Value.Presses;
        for (int i = presses.Count - 1; i >= 0; i--)
        {
            Press press = presses[i];
            if (!isLost(press)) continue;
            presses.RemoveAt(i);
            press.Pointer.IsCancelled = true;
            SendUp(press.ForUp, press.Pointer);
            EndDrag(press);
        }
    }

    private static void EndDrag(Press press)
    {
        if (press.Pointer.IsDragging) Send<IEndDrag>(press.ForDrag, press.Pointer, static (handler, pointer) => handler.OnEndDrag(pointer), true);
        else Send<IPotentialDrag>(press.ForDrag, press.Pointer, static (handler, pointer) => handler.OnNoDrag(pointer), true);
    }

    private static void Scroll(in InputEvent input)
    {
        Vector2 position = Input.Input.PointerPosition;
        SceneObject target = FindTarget(position, out Camera camera);
        PointerEvent pointer = new() { Position = position, PressPosition = position, Scroll = input.Scroll, Target = target, PressCamera = camera };
        Send<IScroll>(FindHandler<IScroll>(target), pointer, static (handler, pointer) => handler.OnScroll(pointer));
    }

    private static void Hover(State now)
    {
        PointerEvent pointer = now.Hover;
        Vector2 position = Input.Input.PointerPosition;
        pointer.Delta = position - pointer.Position;
        pointer.Position = position;
        pointer.Target = FindTarget(position, out Camera camera);
        pointer.PressCamera = camera;
        SceneObject hovered = FindHandler<IPointerEnter>(pointer.Target);
        SceneObject left = now.Hovered;
        if (hovered == left) return;
        now.Hovered = hovered;
        Send<IPointerExit>(left, pointer, static (handler, pointer) => handler.OnPointerExit(pointer));
        Send<IPointerEnter>(hovered, pointer, static (handler, pointer) => handler.OnPointerEnter(pointer));
    }

    private static SceneObject FindTarget(Vector2 position, out Camera camera)
    {
        if (HitTest.Find(position, out camera) is { } graphic) return graphic.SceneObject;
        SceneObject topmost = null;
        foreach (PointerRaycaster raycaster in PointerRaycaster.Active)
        {
            if (raycaster.Camera == null || camera != null && camera.Depth > raycaster.Camera.Depth) continue;
            if (raycaster.Find(position) is not { } found || found == null) continue;
            (topmost, camera) = (found, raycaster.Camera);
        }
        return topmost;
    }

    /// <summary>The nearest object, going upwards, with an active component for a kind of event.</summary>
    private static SceneObject FindHandler<T>(SceneObject from) where T : class
    {
        if (from == null) return null;
        for (Transform place = from.Transform; place is not null; place = place.Parent)
            for (int i = 0; i < place.SceneObject.Components.Count; i++)
                if (place.SceneObject.Components[i] is T and not Behaviour { IsActiveAndEnabled: false }) return place.SceneObject;
        return null;
    }

    private static void SendUp(SceneObject target, PointerEvent pointer) =>
        Send<IPointerUp>(target, pointer, static (handler, pointer) => handler.OnPointerUp(pointer), true);

    /// <param name="always">Whether components hear of it that were switched off meanwhile: what began for them also ends.</param>
    private static void Send<T>(SceneObject target, PointerEvent pointer, Action<T, PointerEvent> call, bool always = false) where T : class
    {
        if (target == null) return;
        IReadOnlyList<Component> components = target.Components;
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is not T handler || !always && components[i] is Behaviour { IsActiveAndEnabled: false }) continue;
            try
            {
                call(handler, pointer);
            }
            catch (Exception fault)
            {
                Log.Exception(fault);
            }
        }
    }
}
