using System.Diagnostics;
using System.Numerics;
using Engine.Content;
using Engine.Drawing;
using Engine.Hosting;
using Engine.Interface;
using Engine.Objects;
using Engine.Running;
using Engine.Tests.Content;
using Game.App;
using Game.States;
using Game.Variables;
using Services.NetworkTime;
using Services.StandIns;
using SkiaSharp;
using Xunit;

namespace Game.Tests;

/// <summary>
/// The real game without a window: a test finds things by name, presses and drags them, and looks at the picture.
/// It fails at its end if an error was logged that it did not expect.
/// </summary>
public sealed class PlayedGame : IDisposable
{
    /// <summary>An address that nobody answers at.</summary>
    public const string Nowhere = "http://127.0.0.1:9";

    /// <summary>A setting that lets the privacy notice hold up the first start, as it does for a player.</summary>
    public const string ShowPrivacyNotice = "Test.privacyNotice";

    private static readonly (string, string) noPrivacyNotice =
        ("configuration/Production/table_gdprSettings.json", """[{ "key": "default", "showPrivacyPopup": false }]""");

    private readonly Run run;
    private readonly List<string> expectedErrors = [];
    private Vector2 hand;

    /// <param name="dataFolder">Where progress is kept; nothing is remembered unless told.</param>
    /// <param name="settings">What the machine's settings say, by group and name: "Store.condition", "Address.backend".</param>
    /// <param name="files">Paths and texts of content that only the test has.</param>
    public PlayedGame(string dataFolder = null, Dictionary<string, string> settings = null, params (string Path, string Text)[] files)
    {
        Host = new(Path.Combine(Repository, "content"), dataFolder) { Size = new(1280, 720), Settings = settings ?? [] };
        StandIn.UsualDelay = TimeSpan.Zero; // a frame can wait for workers, but not for their timers
        run = new(Host, typeof(SceneLoader).Assembly, typeof(LocalTimeServer).Assembly, typeof(PlayedGame).Assembly);
        if (!Host.Settings.ContainsKey(ShowPrivacyNotice)) ContentFiles.Add(new MemoryContent([noPrivacyNotice]));
        ContentFiles.Add(new MemoryContent([DailyBonus(enabled: false)])); // or its box would cover the map of every second session
        ContentFiles.Add(new MemoryContent(files));
        run.Start("Loading");
        SetTaught(true);
    }

    /// <summary>The file that switches the daily bonus. It is off unless a test asks for it.</summary>
    public static (string Path, string Text) DailyBonus(bool enabled) =>
        ("configuration/Production/table_dailyBonusSettings.json", $$"""[{ "key": "default", "enabled": {{(enabled ? "true" : "false")}} }]""");

    /// <summary>Starts a game that asks a server for new content and upgrades.</summary>
    public static PlayedGame WithContentServer(string dataFolder, string server) => new(dataFolder, new() { ["Address.content"] = $"{server}/content/" });

    /// <summary>The game of somebody who still has to be taught everything. Every other begins past all tutorials.</summary>
    public static PlayedGame OfNewPlayer(string dataFolder = null, Dictionary<string, string> settings = null)
    {
        PlayedGame game = new(dataFolder, settings);
        SetTaught(false);
        return game;
    }

    /// <summary>The game with nothing left out for a test's convenience: the privacy notice, all lessons and the daily bonus come.</summary>
    public static PlayedGame AsShipped(string dataFolder, Dictionary<string, string> settings)
    {
        PlayedGame game = new(dataFolder, new(settings) { [ShowPrivacyNotice] = "on" }, DailyBonus(enabled: true));
        SetTaught(false);
        return game;
    }

    /// <summary>Plays from the start until the map's menu can be used.</summary>
    public static PlayedGame OnMap(params (string Path, string Text)[] files)
    {
        PlayedGame game = new(files: files);
        game.PlayToMap();
        return game;
    }

    public void PlayToMap()
    {
        PlayUntil(static () => StateIdentifiers.MainMenuState.IsFocused);
        PlayUntil(static () => Find("Cover") == null);
        Play(0.1);
    }

    public HeadlessHost Host { get; }

    /// <summary>How finely time is played. Who looks at no movement gets there sooner with fewer.</summary>
    public int FramesPerSecond { get; set; } = 60;

    /// <summary>Called after every frame.</summary>
    public Action AfterFrame { get; set; }

    /// <summary>The button with which things are pressed.</summary>
    public PointerButton MouseButton { get; set; }

    public IEnumerable<string> Errors => Logged.Where(static entry => entry.IsFault).Select(static entry => entry.Message);
    public IEnumerable<string> Log => Logged.Select(static entry => entry.Message);
    /// <summary>Whether the game asked to be closed.</summary>
    public bool IsQuitting => run.IsQuitting;

    /// <summary>All but the game's word that it misses a font of the machine: which of them there are is no fault of the game's.</summary>
    private LogEntry[] Logged
    {
        get
        {
            lock (Host.Logged) return [.. Host.Logged.Where(static entry => !entry.Message.StartsWith("Failed to find alternative font"))];
        }
    }

    public static string Repository => Engine.Tests.TestRun.Repository;

    /// <summary>Lets errors pass whose message holds one of these texts.</summary>
    public void ExpectErrors(params string[] texts) => expectedErrors.AddRange(texts);

    public void Frame(double seconds = 1 / 60.0, SKCanvas canvas = null)
    {
        Workers.AwaitAll();
        Host.Advance(seconds);
        run.Frame(canvas);
        AfterFrame?.Invoke();
    }

    public void Play(double seconds)
    {
        for (int frames = (int)Math.Ceiling(seconds * FramesPerSecond); frames > 0; frames--) Frame(1.0 / FramesPerSecond);
    }

    /// <summary>Plays until something is so, and fails if that takes too long.</summary>
    public void PlayUntil(Func<bool> condition, double seconds = 10)
    {
        double end = Host.Seconds + seconds;
        Stopwatch real = Stopwatch.StartNew();
        while (!condition() && (Host.Seconds < end || real.Elapsed.TotalSeconds < seconds))
        {
            Frame(1.0 / FramesPerSecond);
            Thread.Sleep(1); // files are read on other threads, in real time
        }
        Assert.True(condition(), $"Still not so after {seconds} s. {string.Join('\n', Errors)}");
    }

    /// <summary>The visible object at the end of a path such as "InfoPopup/Close": each name lies somewhere below the one before.</summary>
    public static SceneObject Find(string path)
    {
        SceneObject found = null;
        foreach (SceneObject candidate in Loaded.All<SceneObject>())
            if (candidate.IsActiveInHierarchy && Fits(candidate, path)) found = candidate; // the newest wins
        return found;
    }

    /// <summary>Presses an object where it stands, as a hand would: whatever covers it gets the press.</summary>
    public void Press(string path) => Drag(path, Vector2.Zero);

    /// <summary>Presses a level's stop on the map, by the number that it shows.</summary>
    public void PressLevel(int number) => Press($"Level Launcher: {number - 1}");

    /// <summary>Presses an object, pulls it some screen units along, and does not let go.</summary>
    public void Hold(string path, Vector2 way = default, int frames = 5) => Hold(PlaceOf(path), way, frames);

    /// <summary>The same from a place on the screen.</summary>
    public void Hold(Vector2 start, Vector2 way, int frames)
    {
        Give(InputKind.PointerDown, start);
        for (int i = 1; i <= frames && way != Vector2.Zero; i++) Give(InputKind.PointerMove, start + way * i / frames);
    }

    /// <summary>Lets go of what is held.</summary>
    public void LetGo() => Give(InputKind.PointerUp, hand);

    /// <summary>Presses an object, pulls it some screen units along, and lets go.</summary>
    public void Drag(string path, Vector2 way, int frames = 5)
    {
        if (LookSurvey.IsAskedFor) LookSurvey.TakeOnce(this, path);
        Drag(PlaceOf(path), way, frames);
    }

    /// <summary>The same from a place on the screen.</summary>
    public void Drag(Vector2 start, Vector2 way, int frames)
    {
        Hold(start, way, frames);
        LetGo();
    }

    public void PressKey(Key key)
    {
        Host.Give(new(InputKind.KeyDown, Key: key));
        Host.Give(new(InputKind.KeyUp, Key: key));
        Frame();
    }

    public void SetPaused(bool paused) => run.SetPaused(paused);
    public void SetFocused(bool focused) => run.SetFocused(focused);
    public void Close() => run.Close();

    /// <summary>Leaves a picture of the next frame in artifacts/, to be looked at.</summary>
    public void TakePicture(string name)
    {
        SavePicture(name, 1 / 60.0);
        if (LookSurvey.IsAskedFor) LookSurvey.Take(this, name);
    }

    public void SavePicture(string name, double seconds)
    {
        using SKSurface surface = SKSurface.Create(new SKImageInfo((int)Host.Size.X, (int)Host.Size.Y));
        Frame(seconds, surface.Canvas);
        using SKImage image = surface.Snapshot();
        using SKData data = image.Encode(SKEncodedImageFormat.Png, 100);
        string path = Path.Combine(Repository, "artifacts", name + ".png");
        Directory.CreateDirectory(Path.GetDirectoryName(path));
        File.WriteAllBytes(path, data.ToArray());
    }

    public void Dispose()
    {
        run.Close();
        Host.Dispose();
        string[] unexpected = [.. Logged.Where(entry => entry.IsFault && !expectedErrors.Exists(entry.Message.Contains))
            .Select(static entry => entry.Stack ?? entry.Message).Distinct()];
        if (unexpected.Length > 0) Assert.Fail($"The game logged errors:\n{string.Join('\n', unexpected)}");
    }

    /// <summary>Says what holds unless a saved game says otherwise.</summary>
    public static void SetTaught(bool isTaught)
    {
        foreach (BoolVariable flag in Loaded.All<BoolVariable>().Where(static flag => flag.Name.EndsWith("FTUEComplete"))) flag.SetInitialValue(isTaught);
    }

    /// <summary>Whether a path, as <see cref="Find"/> takes it, leads to an object.</summary>
    public static bool Fits(SceneObject candidate, string path)
    {
        string[] names = path.Split('/');
        if (NameOf(candidate) != names[^1]) return false;
        int next = names.Length - 2;
        for (Transform above = candidate.Transform.Parent; above is not null && next >= 0; above = above.Parent)
            if (NameOf(above.SceneObject) == names[next]) next--;
        return next < 0;
    }

    private static string NameOf(SceneObject named) => named.Name.Replace("(Clone)", "");

    private static Vector2 PlaceOf(string path)
    {
        SceneObject target = Find(path);
        Assert.True(target != null, $"There is no {path} to press.");
        return PlaceOf(target);
    }

    /// <summary>Where on the screen an object stands.</summary>
    public static Vector2 PlaceOf(SceneObject target)
    {
        Vector3 place = target.Transform is UIRect rect ? rect.TransformPoint(new(rect.Rect.Center, 0)) : target.Transform.Position;
        Canvas canvas = target.GetComponentInParent<Canvas>();
        Camera seenBy = canvas != null ? canvas.Camera : Camera.Main;
        if (seenBy != null) place = seenBy.WorldToScreen(place);
        return new(place.X, place.Y);
    }

    private void Give(InputKind kind, Vector2 place)
    {
        hand = place;
        Host.Give(new(kind, 0, Screen.ToPixels(place), MouseButton));
        Frame();
    }
}
