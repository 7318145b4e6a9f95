using Engine.Animation;
using Engine.Content;
using Engine.Drawing;
using Engine.Interface;
using Engine.Tests.Interface;
using Xunit;

namespace Engine.Tests.Animation;

/// <summary>Moves a ball in every way there is, and leaves the tracks in artifacts/motion.png to be looked at.</summary>
public sealed class MotionGalleryTests : IDisposable
{
    private const float Left = -560, Way = 1400, Top = 430, RowHeight = 88;

    private readonly InterfaceRun run = new(("assets/motion.json", """
        [
          { "type": "AnimationClip", "name": "Roll", "tracks": {
              "UIRect.AnchoredPosition.x": [[0, -560], [0.4, 300], [1, 840]],
              "Image.Color.a": [[0, 0.2], [0.5, 1]], "UIRect.LocalAngle": [[0, 0], [1, -300]] } },
          { "type": "AnimationClip", "name": "Grow",
            "tracks": { "UIRect.LocalScale": [[0, 0.4], [0.5, 1.3]], "UIRect.AnchoredPosition.x": [[0, -560], [0.5, 140]] } },
          { "type": "AnimationClip", "name": "Shrink",
            "tracks": { "UIRect.LocalScale": [[0, 1.3], [0.5, 0.4]], "UIRect.AnchoredPosition.x": [[0, 140], [0.5, 840]] } },
          { "type": "AnimatorGraph", "name": "Breath", "layers": [ { "states": {
              "In": { "clip": "@Grow", "next": [ { "to": "Out" } ] }, "Out": { "clip": "@Shrink" } } } ] },
          { "type": "Timeline", "name": "Trip", "tracks": [
              { "type": "MoveTrack", "name": "Ball", "clips": [
                  { "start": 0, "length": 0.5, "content": { "type": "MoveClip", "from": [-560, -372], "to": [0, -372], "ease": "CubicInOut" } },
                  { "start": 0.6, "length": 0.4, "content": { "type": "MoveClip", "from": [0, -372], "to": [840, -372], "ease": "CubicInOut" } } ] } ] }
        ]
        """));

    private readonly List<Image> balls = [];

    public void Dispose() => run.Dispose();

    [Fact]
    public void EveryKindOfMovementLeavesItsTrack()
    {
        ContentFiles.Add(new ContentFolder(Path.Combine(TestRun.Repository, "content")));
        run.Host.Size = new(1920, 1080);
        run.Add("Cloth", width: 1920, height: 1080).SceneObject.AddComponent<Image>().Color = Palette.Get("felt");

        foreach (Ease ease in (Ease[])[Ease.Linear, Ease.Default, Ease.SineInOut, Ease.ExpoIn, Ease.BackOut, Ease.BounceOut])
            Row(ease.ToString()).SlideToX(Left + Way, 1).WithEase(ease);
        UIRect jumper = Row("jump and punch");
        new Sequence().Append(jumper.JumpTo(jumper.LocalPosition + new System.Numerics.Vector3(Way, 0, 0), 70, 0.7f).WithEase(Ease.Linear))
            .Append(jumper.PunchScale(0.8f, 0.3f));
        UIRect player = Row("clip");
        player.SceneObject.AddComponent<ClipPlayer>().Play(Library.Get<AnimationClip>("Roll"));
        Row("animator").SceneObject.AddComponent<Animator>().Graph = Library.Get<AnimatorGraph>("Breath");
        UIRect traveller = Row("timeline");
        TimelinePlayer timeline = traveller.SceneObject.AddComponent<TimelinePlayer>();
        timeline.Timeline = Library.Get<Timeline>("Trip");
        timeline.Bind("Ball", traveller);
        timeline.Play();

        for (int step = 0; step <= 20; step++)
        {
            run.Frames(3);
            foreach (Image ball in balls) LeaveTrack(ball);
        }
        run.Frames(3);
        byte[] picture = run.Picture();
        Directory.CreateDirectory(Path.Combine(TestRun.Repository, "artifacts"));
        File.WriteAllBytes(Path.Combine(TestRun.Repository, "artifacts", "motion.png"), picture);

        Assert.Empty(run.Errors);
        Assert.All(balls, static ball => Assert.Equal(Left + Way, ball.UIRect.AnchoredPosition.X, 1));
    }

    private UIRect Row(string name)
    {
        float y = Top - balls.Count * RowHeight - 10;
        Label label = run.Add(name, Left - 220, y, 300, 40).SceneObject.AddComponent<Label>();
        label.Text = name;
        label.Color = Palette.Get("cream");
        Image ball = run.Add("Ball", Left, y, 60, 60).SceneObject.AddComponent<Image>();
        ball.Sprite = Pictures.Get("ball-" + (balls.Count + 1));
        balls.Add(ball);
        return ball.UIRect;
    }

    private void LeaveTrack(Image ball)
    {
        UIRect from = ball.UIRect, track = run.Add("Track", from.AnchoredPosition.X, from.AnchoredPosition.Y, 60, 60);
        track.LocalScale = from.LocalScale;
        track.LocalRotation = from.LocalRotation;
        Image image = track.SceneObject.AddComponent<Image>();
        image.Sprite = ball.Sprite;
        image.Color = ball.Color.WithAlpha(ball.Color.A * 0.45f);
    }
}
