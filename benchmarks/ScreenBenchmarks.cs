using System.Numerics;
using BenchmarkDotNet.Attributes;
using Engine.Content;
using Engine.Drawing;
using Engine.Hosting;
using Engine.Interface;
using Engine.Objects;
using Engine.Running;
using SkiaSharp;

/// <summary>
/// A busy screen of 300 pictures, 60 texts, 16 balls and 3 nested canvases, drawn in memory at 1280×720. While nothing
/// changes, a frame has to stay below 16 ms and allocate nothing.
/// </summary>
[MemoryDiagnoser]
public class ScreenBenchmarks
{
    private static readonly string[] icons = ["star", "coin", "heart", "gift", "crown", "close", "play", "settings", "undo", "tick"];
    private static readonly string[] frames = ["panel-row", "button-primary", "button-secondary", "plate", "button-success"];

    private readonly HeadlessHost host = new(Path.Combine(AppContext.BaseDirectory, "no content"));
    private readonly SKSurface surface = SKSurface.Create(new SKImageInfo(1280, 720));
    private readonly List<Transform> balls = [];
    private Label score;
    private Run run;

    [GlobalSetup]
    public void SetUp()
    {
        run = new(host);
        ContentFiles.Add(new PicturesAlone());
        run.Start("Empty");
        new SceneObject("Camera").AddComponent<Camera>().Background = new(0.09f, 0.54f, 0.5f);
        for (int i = 0; i < 16; i++)
        {
            SpriteRenderer ball = new SceneObject("Ball").AddComponent<SpriteRenderer>();
            ball.Sprite = Pictures.Get(i == 0 ? "ball-cue" : "ball-" + i);
            ball.Transform.Position = new(i - 8, -4, 0);
            balls.Add(ball.Transform);
        }
        Transform canvas = SceneObject.CreateWith<UIRect>("Canvas").AddComponent<Canvas>().Transform;
        for (int i = 0; i < 360; i++)
        {
            if (i % 120 == 119) canvas = Add(canvas, 0).AddComponent<Canvas>().Transform;
            SceneObject element = Add(canvas, i);
            if (i % 6 == 5) (score = element.AddComponent<Label>()).Text = $"Score {i * 100}";
            else element.AddComponent<Image>().Sprite = Pictures.Get(i % 3 == 0 ? frames[i % 5] : icons[i % 10]);
        }
        for (int i = 0; i < 20; i++) Still();
    }

    [Benchmark]
    public void Still()
    {
        host.Advance(1 / 60.0);
        run.Frame(surface.Canvas);
    }

    [Benchmark]
    public void RollingBallsAndCountingScore()
    {
        foreach (Transform ball in balls)
        {
            ball.LocalAngle += 7;
            ball.LocalPosition += new Vector3(0.003f, 0, 0);
        }
        score.Text = $"Score {Time.Frame}";
        Still();
    }

    private static SceneObject Add(Transform parent, int place)
    {
        UIRect rect = (UIRect)SceneObject.CreateWith<UIRect>("Element", parent).Transform;
        rect.AnchoredPosition = new(place * 97 % 1700 - 850, place * 61 % 900 - 400);
        rect.SizeDelta = place % 6 == 5 ? new(300, 50) : place % 3 == 0 ? new(280, 90) : new(60, 60);
        return rect.SceneObject;
    }

    /// <summary>The game's pictures and an empty scene.</summary>
    private sealed class PicturesAlone : IContentSource
    {
        private const string Scene = "scenes/Empty.json";
        private readonly ContentFolder content = new(FindContent());

        public IEnumerable<string> Paths => content.Paths.Where(static path => path.StartsWith("pictures/", StringComparison.Ordinal)).Append(Scene);
        public byte[] Read(string path) => path == Scene ? "{ \"objects\": [] }"u8.ToArray() : content.Read(path);

        private static string FindContent()
        {
            string folder = AppContext.BaseDirectory;
            while (!Directory.Exists(Path.Combine(folder, "content", "pictures"))) folder = Path.GetDirectoryName(folder);
            return Path.Combine(folder, "content");
        }
    }
}
