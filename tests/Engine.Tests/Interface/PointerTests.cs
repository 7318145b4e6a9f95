/*
 * Drives presses, moves and releases through an InterfaceRun and checks which object is told what,
 * and in which order. Listener keeps a list of the hooks called on it and the last event it was
 * given; buttons and toggles are watched through their own events instead. Positions are screen
 * units with the middle at (960, 540), and the rectangles made here are 100 by 100 unless a size
 * is given, so AddListener(-200) is hit at x = 760. Down, Move and Up need a following run.Frame()
 * before their effect is asserted, while Click is used without one.
 */
using System.Numerics;
using Engine.Colliders;
using Engine.Drawing;
using Engine.Hosting;
using Engine.Interface;
using Engine.Objects;
using Xunit;

namespace Engine.Tests.Interface;

public sealed class PointerTests : IDisposable
{
    private readonly InterfaceRun run = new();

    public void Dispose() => run.Dispose();

    /// <summary>Writes down what it is told.</summary>
    public sealed class Listener : Behaviour, IPointerDown, IPointerUp, IPointerClick, IPotentialDrag, IBeginDrag, IDrag, IEndDrag
    {
        /// <summary>
        /// Tests clear this between phases, so an assertion covers what was told since the last
        /// Clear.
        /// </summary>
        public List<string> Told { get; } = [];
        public PointerEvent Last { get; private set; }

        public void OnPointerDown(PointerEvent pointer) => Write("down", pointer);
        public void OnPointerUp(PointerEvent pointer) => Write("up", pointer);
        public void OnPointerClick(PointerEvent pointer) => Write("click", pointer);
        public void OnPotentialDrag(PointerEvent pointer) => Write("potential", pointer);
        /// <summary>
        /// Belongs with OnPotentialDrag: a press that was announced as a possible drag ends either
        /// here, when no drag began, or in OnEndDrag.
        /// </summary>
        public void OnNoDrag(PointerEvent pointer) => Write("no drag", pointer);
        public void OnBeginDrag(PointerEvent pointer) => Write("begin", pointer);
        public void OnDrag(PointerEvent pointer) => Write("drag", pointer);
        public void OnEndDrag(PointerEvent pointer) => Write("end", pointer);

        private void Write(string what, PointerEvent pointer)
        {
            Told.Add(what);
            Last = pointer;
        }
    }

    [Fact]
    public void APressGoesToTheTopmostGraphicThatTakesIt()
    {
        Button below = AddButton("Below", 0, 0), above = AddButton("Above", 50, 0);
        // A second canvas beside the run's own, so that the order between canvases can be tested
        // apart from the order within one.
        Canvas popup = SceneObject.CreateWith<UIRect>("Popup").AddComponent<Canvas>();
        Button top = AddButton("Top", 100, 0, popup.Transform);
        List<string> clicked = [];
        foreach (Button button in new[] { below, above, top }) button.OnClick.Add(() => clicked.Add(button.Name));

        run.Frame();
        run.Click(960, 540); // both buttons lie here; the later one is on top
        // Above spans 960 to 1060 and Top 1010 to 1110, so 1030 hits both. Top wins while its
        // canvas lies in front, and loses once SortingOrder is -1.
        run.Click(1030, 540);
        popup.SortingOrder = -1;
        run.Frame();
        run.Click(1030, 540);
        // An element that cannot be used still keeps the press from what lies behind.
        above.Interactable = false;
        run.Click(960, 540);
        above.TargetGraphic.IsPointerTarget = false;
        // With its graphic no longer a pointer target, Above lets the press through, and Below
        // gets its single click.
        run.Click(960, 540);
        below.SceneObject.AddComponent<CanvasGroup>().BlocksPointer = false;
        // Only Below lies at 930, and its group no longer takes presses, so this click adds
        // nothing to the list.
        run.Click(930, 540);
        Assert.Equal(["Above", "Top", "Above", "Below"], clicked);
    }

    [Fact]
    public void MasksHideFromThePointerToo()
    {
        UIRect window = run.Add(width: 100, height: 100);
        window.SceneObject.AddComponent<RectMask>();
        Button button = AddButton("Button", 80, 0, window);
        int clicks = 0;
        button.OnClick.Add(() => clicks++);
        // The window ends at 1010, while the button reaches from 990 to 1090. The click at 1005 is
        // inside both; the one at 1015 hits the button's rectangle but lies outside the mask.
        run.Click(1005, 540);
        run.Click(1015, 540);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void ADragKeepsItsOrderAndCancelsTheClick()
    {
        UIRect area = run.Add(width: 400, height: 400);
        area.SceneObject.AddComponent<PointerArea>();
        Listener list = area.SceneObject.AddComponent<Listener>();
        // The button lies over the listener and takes down, up and click for itself. It does not
        // handle drags, so those go on to the listener on its parent.
        Button button = AddButton("Button", 0, 0, area);
        int clicks = 0;
        button.OnClick.Add(() => clicks++);

        run.Down(960, 540);
        run.Move(965, 540);
        run.Frame();
        // A move of 5 stays below the drag threshold, so the button is still held and no drag has
        // begun.
        Assert.Equal(SelectionState.Pressed, button.State);
        Assert.Equal(["potential"], list.Told);
        run.Move(1000, 550);
        run.Frame();
        // Once the drag begins the button lets go of its press, which is why the release yields no
        // click even though (1010, 540) is still at the button's edge.
        Assert.NotEqual(SelectionState.Pressed, button.State);
        run.Up(1010, 540);
        run.Frame();
        // The second "drag" comes from the release, which happens at a new position: the listener
        // is told of that last move before the end.
        Assert.Equal(["potential", "begin", "drag", "drag", "end"], list.Told);
        Assert.Equal((0, new Vector2(960, 540), new Vector2(1010, 540)), (clicks, list.Last.PressPosition, list.Last.Position));

        EventSystem.DragThreshold = 100;
        list.Told.Clear();
        run.Down(960, 540);
        run.Move(980, 540);
        run.Up(980, 540);
        run.Frame();
        // With the threshold raised to 100, a move of 20 counts as holding still: the button is
        // clicked and the listener hears "no drag" instead of "begin".
        Assert.Equal(1, clicks);
        Assert.Equal(["potential", "no drag"], list.Told);
    }

    [Fact]
    public void EachPointerHasItsOwnPress()
    {
        Listener left = AddListener(-200), right = AddListener(200);
        // The inputs of two pointers are interleaved within a single frame. Pointer 0 never moves
        // and so clicks; pointer 1 moves by 60 and so drags, which rules out its click.
        run.Down(760, 540);
        run.Down(1160, 540, pointer: 1);
        run.Move(1160, 600, pointer: 1);
        run.Up(760, 540);
        run.Up(1160, 600, pointer: 1);
        run.Frame();
        Assert.Equal(["down", "potential", "up", "click", "no drag"], left.Told);
        // The order at the end of a drag is fixed too: "up" comes before "end".
        Assert.Equal(["down", "potential", "begin", "drag", "up", "end"], right.Told);
        Assert.Equal(1, right.Last.PointerId);
    }

    /// <summary>Whatever comes between, the press ends at once, and the release that follows means nothing.</summary>
    [Theory]
    [InlineData("covered")]
    [InlineData("behind another screen")]
    [InlineData("switched off")]
    [InlineData("minimised")]
    [InlineData("in another window")]
    [InlineData("pressed again")]
    public void AnInterruptedPressIsToldSo(string how)
    {
        Listener pressed = AddListener(-200), dragged = AddListener(200);
        run.Down(760, 540);
        run.Down(1160, 540, pointer: 1);
        // From here on pointer 0 merely holds its press while pointer 1 is in the middle of a
        // drag, so each interruption below is tried on both states at once.
        run.Move(1160, 600, pointer: 1);
        run.Frame();
        pressed.Told.Clear();
        dragged.Told.Clear();
        switch (how)
        {
            case "covered":
                UIRect popup = (UIRect)SceneObject.CreateWith<UIRect>("Popup").AddComponent<Canvas>().Transform;
                // The area fills the whole 1920 by 1080 canvas of the popup and so lies over both
                // listeners.
                InterfaceRun.Add(popup, width: 1920, height: 1080).SceneObject.AddComponent<PointerArea>();
                break;
            case "behind another screen": run.Canvas.SceneObject.AddComponent<CanvasGroup>().IsCovered = true; break;
            case "switched off": run.Canvas.SceneObject.SetActive(false); break;
            case "minimised": run.SetPaused(true); break;
            case "in another window": run.SetFocused(false); break;
            case "pressed again":
                // A second Down without an Up between stands for a lost release. At (0, 0) there
                // is no listener, so the new presses leave no entries of their own.
                run.Down(0, 0);
                run.Down(0, 0, pointer: 1);
                break;
        }
        run.Frame();
        // An interrupted press is closed in the usual order but without "click", and IsCancelled
        // lets a handler tell it from a real release.
        Assert.Equal(["up", "no drag"], pressed.Told);
        Assert.Equal(["up", "end"], dragged.Told);
        Assert.True(pressed.Last.IsCancelled && dragged.Last.IsCancelled);
        run.Up(760, 540);
        run.Up(1160, 600, pointer: 1);
        run.Frame();
        // Two entries each, as before: the late releases told nobody anything.
        Assert.Equal((2, 2), (pressed.Told.Count, dragged.Told.Count));
    }

    [Fact]
    public void WhatVanishesDuringAPressDoesNoHarm()
    {
        Listener gone = AddListener(0);
        run.Down(960, 540);
        run.Frame();
        EngineObject.Destroy(gone.SceneObject);
        run.Frame();
        run.Up(960, 540);
        run.Frame();
        // The destroyed listener gets neither "up" nor "no drag". Its list can still be read
        // because the C# object outlives its destruction in the engine.
        Assert.Equal(["down", "potential"], gone.Told);
        Assert.Empty(run.Errors);
    }

    [Fact]
    public void TheSecondPressOfADoubleClickCanBeIgnored()
    {
        Listener button = AddListener(0);
        run.Click(960, 540);
        EventSystem.IgnoreSecondPress();
        button.Told.Clear();
        run.Click(965, 540);
        run.Click(960, 535);
        // An ignored click is not told in part either: not even "down" arrives.
        Assert.Empty(button.Told);
        run.Down(960, 540);
        run.Move(1020, 540); // no double-click, but a drag from the same place
        run.Up(1020, 540);
        run.Frame();
        Assert.Equal(["down", "potential", "begin", "drag", "up", "end"], button.Told);
        run.Click(500, 540); // elsewhere: no double-click any more
        run.Click(960, 540);
        EventSystem.IgnoreSecondPress();
        run.Frames(60);
        run.Click(960, 540);
        // Both clicks at 960 count: the first because the click at 500 came between, the second
        // because 60 frames had passed since IgnoreSecondPress. The drag before them added no
        // "click".
        Assert.Equal(2, button.Told.Count(static told => told == "click"));
    }

    [Fact]
    public void OnlyTheLeftButtonUsesControls()
    {
        Toggle toggle = run.Add().SceneObject.AddComponent<Image>().SceneObject.AddComponent<Toggle>();
        List<bool> values = [];
        toggle.ValueChanged += values.Add;
        run.Click(960, 540, PointerButton.Secondary);
        run.Click(960, 540);
        // The toggle is already on after the first primary click, so setting the same value raises
        // no ValueChanged; the next click gives the false.
        toggle.IsOn = true;
        run.Click(960, 540);
        Assert.Equal([true, false], values);
    }

    [Fact]
    public void PressesReachTheWorldWhereNoInterfaceTakesThem()
    {
        Camera camera = new SceneObject("Camera").AddComponent<Camera>();
        camera.Transform.Position = new(0, 0, -10);
        ColliderRaycaster raycaster = camera.SceneObject.AddComponent<ColliderRaycaster>();
        // Seen from the camera at z = -10, the ball at z = 1 is in front of the one at z = 2, so
        // near takes the first click.
        Listener far = AddBall(z: 2, layer: 1), near = AddBall(z: 1, layer: 2);
        run.Click(980, 540);
        // The mask has one bit for each layer. Just layer 1 remains, so near on layer 2 is passed
        // over and far gets the second click.
        raycaster.EventMask = 1 << 1;
        run.Click(980, 540);
        AddButton("Over it", 0, 0);
        run.Click(980, 540);
        // A plain click makes five entries: down, potential, up, click and no drag. Five each
        // means one click each, and the third went to the button lying over the balls.
        Assert.Equal((5, 5), (near.Told.Count, far.Told.Count));
        Assert.Equal(camera, far.Last.PressCamera);
    }

    private static Listener AddBall(float z, int layer)
    {
        SceneObject ball = new("Ball") { Layer = layer };
        ball.Transform.Position = new(0, 0, z);
        ball.AddComponent<CircleCollider>().Radius = 0.5f;
        return ball.AddComponent<Listener>();
    }

    private Button AddButton(string name, float x, float y, Transform parent = null)
    {
        UIRect rect = InterfaceRun.Add(parent ?? run.Canvas.Transform, name, x, y);
        rect.SceneObject.AddComponent<Image>();
        return rect.SceneObject.AddComponent<Button>();
    }

    private Listener AddListener(float x)
    {
        UIRect rect = run.Add(x: x);
        // The rectangle has no graphic, so the PointerArea is what the pointer hits; the Listener
        // beside it is then told.
        rect.SceneObject.AddComponent<PointerArea>();
        return rect.SceneObject.AddComponent<Listener>();
    }
}
