/*
 * Records what happens during a run as short strings in one shared list, then compares the list
 * with the expected sequence. Chronicle holds that list per run and feeds it from start hooks;
 * ChronicleAsset and Chronicler add to it from their own callbacks. A test starts a TestRun, plays
 * frames and calls Chronicle.Take, which also empties the list, so a later assertion sees nothing
 * from before.
 */
using System.Collections;
using Engine.Animation;
using Engine.Drawing;
using Engine.Hosting;
using Engine.Interface;
using Engine.Objects;
using Engine.Routines;
using Engine.Running;
using Engine.Scenes;
using SkiaSharp;
using Xunit;

namespace Engine.Tests.Running;

/// <summary>Writes down the moments of a run in their order.</summary>
[StartHooks]
public static class Chronicle
{
    private static readonly PerRun<List<string>> moments = new(static () => []);

    public static void Note(string moment) => moments.Value.Add(moment);

    public static string[] Take()
    {
        // Copied before the list is cleared; returning the list itself would hand the caller an
        // empty one.
        string[] taken = [.. moments.Value];
        moments.Value.Clear();
        return taken;
    }

    [BeforeFirstScene]
    private static void BeforeFirstScene()
    {
        Note("hooks before the first scene");
        // Subscribed before the first scene loads, or "scene loaded" would be missing from the
        // start sequence.
        SceneManager.Loaded += static (_, _) => Note("scene loaded");
    }

    [AfterFirstScene]
    private static void AfterFirstScene() => Note("hooks after the first scene");
}

public class ChronicleAsset : DataAsset
{
    protected override void OnAssetEnabled() => Chronicle.Note($"{Name} enabled");
}

/// <summary>Notes every kind of moment that a component can live through.</summary>
public class Chronicler : Graphic, IPointerDown
{
    protected override void Initialize() => Chronicle.Note("Initialize");
    protected override void Activate() => Chronicle.Note("Activate");
    protected override void Begin() => Chronicle.Note("Begin");
    protected override void LateUpdate() => Chronicle.Note("late update");
    protected override void OnResized() => Chronicle.Note("layout");
    protected override void Teardown() => Chronicle.Note("destruction");
    public void OnPointerDown(PointerEvent pointer) => Chronicle.Note("pointer");

    protected override void Update()
    {
        Chronicle.Note("update");
        // Posted work is expected later in the same frame, straight after the updates and before
        // routines.
        MainThread.Post(static () => Chronicle.Note("posted"));
        // Changes the size so that a layout is due; "layout" is noted after "late update", not
        // here.
        UIRect.SizeDelta *= 2;
        // The component still gets its late update, layout and drawing in this frame, as
        // "destruction" is expected last.
        Destroy(this);
    }

    protected internal override void Draw(Painter painter) => Chronicle.Note("drawing");

    public IEnumerator Live()
    {
        yield return null;
        Chronicle.Note("routine");
        yield return new WaitEndOfFrame();
        Chronicle.Note("end of frame");
        // A second resize, after the first layout has run, which is why "layout" is expected twice
        // before "drawing".
        UIRect.SizeDelta *= 2;
    }
}

public class OrderTests
{
    [Fact]
    public void ARunStartsInOrder()
    {
        using TestRun game = new(
            ("assets/all.json", """[{ "type": "ChronicleAsset", "name": "A" }, { "type": "ChronicleAsset", "name": "B" }]"""),
            ("scenes/First.json", """{ "objects": [{ "Canvas": {}, "Chronicler": {} }] }"""));
        Assert.Equal(
            ["A enabled", "B enabled", "hooks before the first scene", "Initialize", "Activate", "scene loaded", "hooks after the first scene"],
            Chronicle.Take());
        // Begin is absent from the start sequence above: it waits for the first frame, where it
        // precedes the update.
        game.Frame();
        Assert.Equal("Begin", Chronicle.Take()[0]);
    }

    [Fact]
    public void AFrameRunsInOrder()
    {
        using TestRun game = new();
        SceneObject canvas = SceneObject.CreateWith<UIRect>("Canvas");
        canvas.AddComponent<Canvas>();
        game.Frame();
        Chronicler chronicler = SceneObject.CreateWith<UIRect>("Chronicler", canvas.Transform).AddComponent<Chronicler>();
        // The routine runs to its first yield at once, so "routine" is noted in the next frame.
        chronicler.StartRoutine(chronicler.Live());
        Tween.Value(0, 1, 1, static _ => Chronicle.Note("animation"));
        game.Host.Give(new(InputKind.PointerDown, Position: game.Host.Size / 2));
        // Throws away what creating the component has noted, such as "Initialize", so that the
        // list covers one frame.
        Chronicle.Take();
        using SKSurface surface = SKSurface.Create(new SKImageInfo(1280, 720));
        game.Frame(canvas: surface.Canvas);
        Assert.Equal(
            ["pointer", "Begin", "update", "posted", "routine", "animation", "late update", "layout", "end of frame", "layout", "drawing", "destruction"],
            Chronicle.Take());
    }
}
