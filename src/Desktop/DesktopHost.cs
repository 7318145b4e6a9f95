using System.Numerics;
using Engine.Hosting;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Desktop;

/// <summary>Gives the game a window, the player's input and the machine it runs on.</summary>
public sealed unsafe class DesktopHost(Options options) : Host, IDisposable
{
    private readonly SdlSoundDevice sound = new();
    private readonly List<InputEvent> input = [];
    private Screen screen;
    private double screenOpenedAt;
    private Vector2 pixelSize;
    private float pixelDensity;
    private bool keepAwake, isCardLost;

    public bool IsFocused { get; private set; } = true;
    public bool IsMinimised { get; private set; }
    /// <summary>The player or the system asked to end the game.</summary>
    public bool IsClosing { get; private set; }

    public override double Seconds => SleeplessClock.Seconds;
    public override DateTime UtcNow => DateTime.UtcNow;
    public override int RandomSeed { get; } = Environment.TickCount;

    public override Vector2 PixelSize => pixelSize;
    public override float Dpi => 96 * Math.Max(1, SDL_GetWindowDisplayScale(screen.Window));

    public override bool HasDebugTools => options.Debug;
    public override string DataFolder => options.DataFolder;
    public override string CacheFolder { get; } = OwnFolder("Cache");
    public override string ContentFolder { get; } = Path.Combine(AppContext.BaseDirectory, "content");
    public override string StandInFolder { get; } = OwnFolder("StandIns");

    public override ISoundDevice Sound => sound;

    public override string Clipboard
    {
        get => SDL_GetClipboardText() ?? "";
        set => SDL_SetClipboardText(value ?? "");
    }

    public override bool KeepAwake
    {
        get => keepAwake;
        set
        {
            if (keepAwake == value) return;
            keepAwake = value;
            if (value) SDL_DisableScreenSaver();
            else SDL_EnableScreenSaver();
        }
    }

    /// <summary>Plays a frame while <see cref="HandleEvents"/> does not return because the player holds the window's title bar or border.</summary>
    public Action WhileHeld { get; set; }

    /// <summary>Frames a second that the window's display can show.</summary>
    public double RefreshRate { get; private set; }

    public override string Setting(string group, string name) => MachineSettings.Read(group, name);

    /// <summary>Hands the address to the system as it is; no shell reads it.</summary>
    public override void OpenAddress(Uri address)
    {
        if (!SDL_OpenURL(address.AbsoluteUri)) Engine.Running.Log.Warning($"The system could not open an address: {SDL_GetError()}");
    }

    /// <summary>Asks to end the game, as closing the window does. Callable from every thread, also before the window is open.</summary>
    public void Close()
    {
        IsClosing = true;
        SDL_Event quit = new() { type = (uint)SDL_EventType.SDL_EVENT_QUIT };
        SDL_PushEvent(&quit); // wakes a minimised game
    }

    /// <summary>Asks to bring the window to the front, minimised or not. Callable from every thread.</summary>
    public static void Show()
    {
        SDL_Event call = new() { type = (uint)SDL_EventType.SDL_EVENT_USER };
        SDL_PushEvent(&call);
    }

    public override void TakeInput(List<InputEvent> events)
    {
        events.AddRange(input);
        input.Clear();
    }

    /// <exception cref="StartException">There is no display, or no way to draw on it.</exception>
    public void OpenWindow()
    {
        SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1"u8);
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1"u8);
        SDL_SetHint(SDL_HINT_ENABLE_SCREEN_KEYBOARD, "0"u8);
        // On X11, or a short click would count twice: as the mouse tells it, and as the window manager passes it on.
        SDL_SetHint("SDL_VIDEO_X11_XINPUT2"u8, "0"u8);
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new StartException(WindowLibraries.Missing() ?? $"There is no display to open a window on: {SDL_GetError()}");
        float scale = ScaleOfWindow();
        screen = Screen.Open(options.Renderer, (int)(options.Width * scale), (int)(options.Height * scale));
        MeasureWindow();
        HeldWindow.Follow(PlayOn);
    }

    /// <summary>Takes in what happened since the last call; a minimised window sleeps until something does.</summary>
    public void HandleEvents()
    {
        if (isCardLost) ReplaceScreen();
        SDL_Event wake;
        if (IsMinimised && SDL_WaitEvent(&wake)) Handle(wake);
        while (HeldWindow.Poll(out SDL_Event happened)) Handle(happened);
        if (!IsMinimised) sound.Watch(Seconds);
    }

    public SKCanvas BeginFrame()
    {
        Damage = screen.Damage;
        return screen.Begin((int)pixelSize.X, (int)pixelSize.Y);
    }

    public void ShowFrame() => isCardLost = !screen.Show();

    public void SaveScreenshot(string file) => screen.Save(file);

    /// <summary>Does what takes a moment and can wait until the first frame is shown.</summary>
    public void FinishOpening()
    {
        sound.Open();
        SDL_StartTextInput(screen.Window);
        DisplayLoss.Follow(screen.Window, Close);
        WindowIcon.Show(screen.Window, Path.Combine(ContentFolder, "pictures", "sun.svg"));
    }

    public void Dispose()
    {
        sound.Dispose();
        screen?.Dispose();
        SDL_Quit();
    }

    private void PlayOn()
    {
        if (IsMinimised || IsClosing || isCardLost) return;
        MeasureWindow(); // the events that tell of another size are still waiting
        WhileHeld();
    }

    private void ReplaceScreen()
    {
        int width, height;
        SDL_GetWindowSize(screen.Window, &width, &height);
        screen.Dispose();
        // A card that goes again at once is not worth a third try.
        screen = Screen.Open(Seconds - screenOpenedAt < 5 ? Renderer.Memory : options.Renderer, width, height);
        screenOpenedAt = Seconds;
        isCardLost = false;
        MeasureWindow();
        FinishOpening();
    }

    private void Handle(in SDL_Event happened)
    {
        switch (happened.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT:
            case SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED:
                IsClosing = true;
                break;
            case SDL_EventType.SDL_EVENT_USER:
                if (IsMinimised) SDL_RestoreWindow(screen.Window);
                SDL_RaiseWindow(screen.Window);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
                IsMinimised = true;
                sound.Pause();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED:
            case SDL_EventType.SDL_EVENT_WINDOW_MAXIMIZED:
                IsMinimised = false;
                sound.Resume();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                IsFocused = true;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                IsFocused = false;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
            case SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_CHANGED:
                MeasureWindow();
                screen.Damage?.Forget();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_EXPOSED:
                screen.Damage?.Forget();
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                input.Add(new(InputKind.PointerMove, Position: Pixels(happened.motion.x, happened.motion.y)));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN:
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP:
                AddButton(happened.button);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                SDL_MouseWheelEvent wheel = happened.wheel;
                input.Add(new(InputKind.Scroll, Position: Pixels(wheel.mouse_x, wheel.mouse_y), Scroll: new(wheel.x, wheel.y)));
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN when !happened.key.repeat:
            case SDL_EventType.SDL_EVENT_KEY_UP:
                input.Add(new(happened.key.down ? InputKind.KeyDown : InputKind.KeyUp, Key: Keys.Find(happened.key.key)));
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                input.Add(new(InputKind.Text, Text: happened.text.GetText()));
                break;
            case SDL_EventType.SDL_EVENT_AUDIO_DEVICE_ADDED:
            case SDL_EventType.SDL_EVENT_AUDIO_DEVICE_REMOVED:
                sound.DevicesChanged(happened.adevice);
                break;
        }
    }

    private void AddButton(in SDL_MouseButtonEvent press)
    {
        PointerButton button;
        switch ((int)press.Button)
        {
            case SDL_BUTTON_LEFT: button = PointerButton.Primary; break;
            case SDL_BUTTON_RIGHT: button = PointerButton.Secondary; break;
            case SDL_BUTTON_MIDDLE: button = PointerButton.Middle; break;
            default: return;
        }
        input.Add(new(press.down ? InputKind.PointerDown : InputKind.PointerUp, Position: Pixels(press.x, press.y), Button: button));
    }

    /// <summary>
    /// Some systems count a window in pixels however fine they are, and leave it to the program to open a larger one; still
    /// with room around it. On a small display it is smaller, unless its size was asked for.
    /// </summary>
    private float ScaleOfWindow()
    {
        const float shareOfRoom = 0.9f, leastUsable = 0.7f;
        SDL_DisplayID display = SDL_GetPrimaryDisplay();
        SDL_Rect whole, room;
        if (!SDL_GetDisplayBounds(display, &whole) || !SDL_GetDisplayUsableBounds(display, &room)) return 1;
        // On X11 a panel of one display may take away most of another, or all of it.
        if (room.w < leastUsable * whole.w || room.h < leastUsable * whole.h) room = whole;
        float largest = shareOfRoom * Math.Min((float)room.w / options.Width, (float)room.h / options.Height);
        return Math.Min(Math.Max(1, SDL_GetDisplayContentScale(display)), options.IsSizeAsked ? Math.Max(1, largest) : largest);
    }

    private Vector2 Pixels(float x, float y) => new Vector2(x, y) * pixelDensity;

    private void MeasureWindow()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(screen.Window, &width, &height);
        pixelSize = new(width, height);
        pixelDensity = SDL_GetWindowPixelDensity(screen.Window);
        SDL_DisplayMode* mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(screen.Window));
        RefreshRate = mode != null && mode->refresh_rate > 0 ? mode->refresh_rate : 60;
    }

    internal static string OwnFolder(string name) =>
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "OneOldCue", name);
}
