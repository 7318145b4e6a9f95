/*
 * Gives interface tests a ready canvas and a simulated pointer on top of a TestRun. The
 * constructor starts the run, sizes its window and creates the canvas, to which Add attaches
 * rects. Pointer methods hand input to the host in screen units, and a later Frame lets the
 * interface react to it. Disposing it ends the run.
 */
using Engine.Drawing;
using Engine.Hosting;
using Engine.Interface;
using Engine.Objects;
using Engine.Running;

namespace Engine.Tests.Interface;

/// <summary>A run with a canvas of 1920×1080 units in a window half as large, and a hand on the mouse.</summary>
public sealed class InterfaceRun : IDisposable
{
    private readonly TestRun run;

    public InterfaceRun(params (string Path, string Text)[] files)
    {
        run = new(files);
        run.Host.Size = new(960, 540);
        Canvas = SceneObject.CreateWith<UIRect>("Canvas").AddComponent<Canvas>();
    }

    public Canvas Canvas { get; }
    public HeadlessHost Host => run.Host;

    /// <summary>
    /// The position is relative to the rect's anchors. The cast holds because CreateWith made the
    /// object with a UIRect as its transform.
    /// </summary>
    public static UIRect Add(Transform parent, string name = "Rect", float x = 0, float y = 0, float width = 100, float height = 100)
    {
        UIRect rect = (UIRect)SceneObject.CreateWith<UIRect>(name, parent).Transform;
        rect.AnchoredPosition = new(x, y);
        rect.SizeDelta = new(width, height);
        return rect;
    }

    public UIRect Add(string name = "Rect", float x = 0, float y = 0, float width = 100, float height = 100) =>
        Add(Canvas.Transform, name, x, y, width, height);

    public void Frame(SkiaSharp.SKCanvas canvas = null) => run.Frame(canvas: canvas);
    public void Frames(int count) => run.Frames(count);
    public byte[] Picture() => run.Picture();
    public void SetPaused(bool paused) => run.SetPaused(paused);
    public void SetFocused(bool focused) => run.SetFocused(focused);

    /// <summary>
    /// Down, Move and Up run no frame themselves, so a test can give several inputs before one
    /// Frame, or look at the state between them.
    /// </summary>
    public void Down(float x, float y, PointerButton button = PointerButton.Primary, int pointer = 0) => Give(InputKind.PointerDown, x, y, button, pointer);
    public void Move(float x, float y, int pointer = 0) => Give(InputKind.PointerMove, x, y, PointerButton.Primary, pointer);
    public void Up(float x, float y, PointerButton button = PointerButton.Primary, int pointer = 0) => Give(InputKind.PointerUp, x, y, button, pointer);

    /// <summary>Presses and releases at a point of the screen, given in its units.</summary>
    public void Click(float x, float y, PointerButton button = PointerButton.Primary)
    {
        // Press and release both arrive before the one frame that follows, so a click has taken
        // effect when this returns.
        Down(x, y, button);
        Up(x, y, button);
        Frame();
    }

    public void Dispose()
    {
        // Logged errors are passed on to the test output while the run still exists, which helps
        // to explain a test that failed for another reason.
        foreach (LogEntry entry in run.Host.Logged)
            if (entry.Level == LogLevel.Error) Xunit.TestContext.Current.SendDiagnosticMessage(entry.Message);
        run.Dispose();
    }

    public IEnumerable<string> Errors => run.Errors;

    /// <summary>
    /// All pointer input comes through here, where screen units are turned into the pixels that the
    /// host expects.
    /// </summary>
    private void Give(InputKind kind, float x, float y, PointerButton button, int pointer) =>
        run.Host.Give(new(kind, pointer, Screen.ToPixels(new(x, y)), button));
}
