using System.Numerics;
using Engine.Drawing;
using Engine.Hosting;
using Engine.Running;

namespace Engine.Input;

/// <summary>What the player presses, as of the beginning of this frame. Positions are in units of the <see cref="Screen"/>.</summary>
public static class Input
{
    private sealed class State
    {
        public readonly List<InputEvent> Events = [];
        public readonly Switches Keys = new(Enum.GetValues<Key>().Length), Buttons = new(Enum.GetValues<PointerButton>().Length);
        public readonly TouchTracker Touches = new();
        public Vector2 PointerPosition, Scroll;
        public bool AnyPressed, IsMultiTouch = true;
        public string Text = "";
    }

    private static readonly PerRun<State> state = new(static () => new State());
    private static readonly PerRun<int> backKeyWithheld = new();

    public static bool WentDown(Key key) => state.Value.Keys.WentDown((int)key);
    public static bool IsHeld(Key key) => state.Value.Keys.IsHeld((int)key);

    public static bool WentDown(PointerButton button) => state.Value.Buttons.WentDown((int)button);
    public static bool IsHeld(PointerButton button) => state.Value.Buttons.IsHeld((int)button);

    /// <summary>Whether the back key was pressed in this frame.</summary>
    public static bool BackPressed => backKeyWithheld.Value == 0 && WentDown(Key.Escape);

    /// <summary>Keeps <see cref="BackPressed"/> from the game for a time, while something else lies above it.</summary>
    public static void WithholdBackKey(Objects.Lifetime time)
    {
        backKeyWithheld.Value++;
        time.AtEnd(static () => backKeyWithheld.Value--);
    }
    /// <summary>Whether any key, button or touch began in this frame.</summary>
    public static bool AnyPressed => state.Value.AnyPressed;
    /// <summary>Whether any key, button or touch is held.</summary>
    public static bool AnyHeld => state.Value is var now && (now.Keys.HeldCount > 0 || now.Buttons.HeldCount > 0 || now.Touches.AnyHeld);

    /// <summary>Every finger on the screen, and those that left it in this frame.</summary>
    public static IReadOnlyList<Touch> Touches => state.Value.Touches.Touches;
    /// <summary>Where the mouse or the latest finger is.</summary>
    public static Vector2 PointerPosition => state.Value.PointerPosition;
    /// <summary>How far the wheel turned in this frame.</summary>
    public static Vector2 Scroll => state.Value.Scroll;
    /// <summary>Text typed in this frame.</summary>
    public static string Text => state.Value.Text;

    /// <summary>Whether a second finger counts while the first one is down.</summary>
    public static bool IsMultiTouch
    {
        get => state.Value.IsMultiTouch;
        set => state.Value.IsMultiTouch = value;
    }

    /// <summary>All that arrived since the last frame, oldest first.</summary>
    internal static List<InputEvent> Events => state.Value.Events;

    internal static void Take()
    {
        State now = state.Value;
        now.Keys.StartFrame();
        now.Buttons.StartFrame();
        now.Touches.StartFrame();
        now.Scroll = default;
        now.Text = "";
        now.AnyPressed = false;

        now.Events.Clear();
        Run.Host.TakeInput(now.Events);
        if (!now.IsMultiTouch) now.Events.RemoveAll(static input => input is { Kind: InputKind.PointerDown, Pointer: > 0 });
        foreach (InputEvent input in now.Events) Apply(now, input);
    }

    private static void Apply(State now, in InputEvent input)
    {
        if (input.Kind is InputKind.PointerDown or InputKind.PointerMove or InputKind.PointerUp) now.PointerPosition = Screen.FromPixels(input.Position);
        bool isPrimary = input.Button == PointerButton.Primary;
        switch (input.Kind)
        {
            case InputKind.KeyDown:
                now.AnyPressed |= now.Keys.Press((int)input.Key);
                break;
            case InputKind.KeyUp:
                now.Keys.Release((int)input.Key);
                break;
            case InputKind.Text:
                now.Text += input.Text;
                break;
            case InputKind.Scroll:
                now.Scroll += input.Scroll;
                break;
            case InputKind.PointerDown:
                now.AnyPressed = true;
                if (input.Pointer == 0) now.Buttons.Press((int)input.Button);
                if (isPrimary) now.Touches.Begin(input.Pointer, now.PointerPosition);
                break;
            case InputKind.PointerMove:
                now.Touches.Move(input.Pointer, now.PointerPosition);
                break;
            case InputKind.PointerUp:
                if (input.Pointer == 0) now.Buttons.Release((int)input.Button);
                if (isPrimary) now.Touches.End(input.Pointer, now.PointerPosition);
                break;
        }
    }
}
