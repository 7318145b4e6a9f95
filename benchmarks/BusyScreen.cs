/*
 * Builds a crowded scene on a headless host, for benchmarks that need a running game to draw or
 * copy into. The constructor starts a run from an empty scene in a temporary folder, then adds the
 * interface and the balls in code. After that the caller drives it: Play changes the scene, and
 * Frame advances the host's clock by a sixtieth of a second and draws. Dispose ends the run and
 * removes the folder.
 */
using System.Numerics;
using Engine.Content;
using Engine.Drawing;
using Engine.Hosting;
using Engine.Interface;
using Engine.Objects;
using Engine.Running;
using SkiaSharp;

/// <summary>A game of 300 graphics, 60 texts, 16 balls and 3 canvases inside the first.</summary>
public sealed class BusyScreen : IDisposable
{
    private static readonly string[] pictures =
        ["button-primary", "button-secondary", "star", "coin", "heart", "panel-row", "crown", "padlock", "tick", "gift"];

    private readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("busy-screen-");
    private readonly HeadlessHost host;
    private readonly Run run;
    private readonly List<Transform> balls = [];
    private Label score;

    /// <summary>
    /// The scene file has to be on disk before the run starts by its name, and the repository's
    /// content has to be added before any picture is looked up.
    /// </summary>
    public BusyScreen()
    {
        Directory.CreateDirectory(Path.Combine(folder.FullName, "scenes"));
        File.WriteAllText(Path.Combine(folder.FullName, "scenes", "First.json"), "{ \"objects\": [] }");
        host = new(folder.FullName) { Size = new(1280, 720) };
        run = new(host);
        run.Start("First");
        ContentFiles.Add(new ContentFolder(Path.Combine(Repository, "content")));
        AddInterface();
        AddBalls();
    }

    public Canvas Canvas { get; private set; }

    /// <summary>Goes on by a frame and draws it.</summary>
    public void Frame(SKCanvas canvas)
    {
        host.Advance(1 / 60.0);
        run.Frame(canvas);
    }

    public Host Host => host;

    /// <summary>Rolls the balls on a little and counts the score up.</summary>
    public void Play()
    {
        foreach (Transform ball in balls)
        {
            ball.LocalAngle += 7;
            ball.LocalPosition += new Vector3(0.003f, 0, 0);
        }
        score.Text = $"Score {Time.Frame}";
    }

    /// <summary>
    /// The cast holds because the object is created with a UIRect as its transform. A null parent
    /// is allowed: the copy benchmark builds its panel that way.
    /// </summary>
    public static UIRect Add(Transform parent, float x, float y, float width, float height)
    {
        UIRect rect = (UIRect)SceneObject.CreateWith<UIRect>("Rect", parent).Transform;
        (rect.AnchoredPosition, rect.SizeDelta) = (new(x, y), new(width, height));
        return rect;
    }

    /// <summary>
    /// The folder goes last, after the run and the host that were given it.
    /// </summary>
    public void Dispose()
    {
        run.Close();
        host.Dispose();
        folder.Delete(true);
    }

    private void AddInterface()
    {
        Canvas = SceneObject.CreateWith<UIRect>("Canvas").AddComponent<Canvas>();
        List<Transform> canvases = [Canvas.Transform];
        for (int i = 0; i < 3; i++) canvases.Add(Add(Canvas.Transform, 0, 0, 1920, 1080).SceneObject.AddComponent<Canvas>().Transform);
        // Twenty columns by fifteen rows, dealt in turn to the outer canvas and the three inner
        // ones. Graphic 25 is in column 5, row 1, so at (-420, -420), on canvas 25 % 4 = 1.
        for (int i = 0; i < 300; i++)
        {
            UIRect rect = Add(canvases[i % canvases.Count], i % 20 * 92 - 880, i / 20 * 70 - 490, 84, 62);
            Image image = rect.SceneObject.AddComponent<Image>();
            image.Sprite = Pictures.Get(pictures[i % pictures.Length]);
            image.Kind = image.Sprite.Border == default ? ImageKind.Simple : ImageKind.Sliced;
            if (i % 5 != 0) continue;
            // Each text replaces the one before in this field, so Play counts on the last, made at
            // i = 295.
            score = Add(rect, 0, 0, 84, 62).SceneObject.AddComponent<Label>();
            (score.Text, score.FontSize) = ($"Text {i}", 24);
        }
    }

    private void AddBalls()
    {
        new SceneObject("Camera").AddComponent<Camera>().Transform.Position = new(0, 0, -10);
        for (int i = 0; i < 16; i++)
        {
            SpriteRenderer ball = new SceneObject("Ball").AddComponent<SpriteRenderer>();
            ball.Sprite = Pictures.Get(i == 0 ? "ball-cue" : $"ball-{i}");
            ball.Transform.Position = new(i - 8, 0, 0);
            balls.Add(ball.Transform);
        }
    }

    private static string Repository
    {
        get
        {
            // Climbs from the program's folder to the nearest one that holds global.json.
            string folder = AppContext.BaseDirectory;
            while (!File.Exists(Path.Combine(folder, "global.json"))) folder = Path.GetDirectoryName(folder);
            return folder;
        }
    }
}
