using Engine.Animation;
using Engine.Content;
using Engine.Objects;
using Xunit;

namespace Engine.Tests.Animation;

[Fields]
public class WatchClip : ITimelineContent
{
    [Field] public string label;
}

[Fields]
public class WatchTrack : TimelineTrack
{
    protected internal override TimelineMixer CreateMixer() => new Mixer();

    private sealed class Mixer : TimelineMixer
    {
        private Watcher watcher;

        protected override void Build()
        {
            watcher = TargetAs<Watcher>();
            watcher.Log.Add("build");
        }

        protected override void StartClip(TimelineInput input) => watcher.Log.Add("start " + ((WatchClip)input.Clip.Content).label);

        protected override void Evaluate()
        {
            watcher.Weights.Add(string.Join(" ", Inputs.ToArray().Select(static input => $"{input.Time:0.##}:{input.Weight:0.##}")));
            if (watcher.JumpTo is not { } time) return;
            watcher.JumpTo = null;
            Player.Time = time;
        }
    }
}

public class Watcher : Behaviour
{
    public List<string> Log { get; } = [];
    public List<string> Weights { get; } = [];
    public float? JumpTo { get; set; }
    public void Land() => Log.Add("land");
}

public sealed class TimelineTests : IDisposable
{
    private readonly TestRun game = new(("assets/timeline.json", """
        [
          { "type": "AnimationClip", "name": "Rise", "tracks": { "Transform.LocalPosition.y": [[0, 0], [0.5, 4]] } },
          { "type": "AnimationClip", "name": "Sink", "tracks": { "Transform.LocalPosition.y": [[0, 0], [0.5, -4]] } },
          { "type": "Timeline", "name": "Arrival", "tracks": [
              { "type": "WatchTrack", "name": "Watch", "clips": [
                  { "name": "First", "start": 0.25, "length": 0.5, "easeIn": 0.5, "content": { "type": "WatchClip", "label": "one" } },
                  { "name": "Short", "start": 0.8, "length": 0.1, "content": { "type": "WatchClip", "label": "two" } } ] },
              { "type": "AnimationTrack", "name": "Pin", "clips": [ { "name": "Move", "start": 0.5, "content": "@Rise" } ] },
              { "type": "MoveTrack", "name": "Move",
                "clips": [ { "start": 0, "length": 1, "content": { "type": "MoveClip", "from": [4, 0], "to": [8, 2], "ease": "Linear" } } ] },
              { "type": "ActivationTrack", "name": "Glow", "clips": [ { "start": 0.5, "length": 0.5 } ] },
              { "type": "SignalTrack", "name": "Signals", "markers": [ { "at": 0, "call": "Land" }, { "at": 0.6, "call": "Land" } ] } ] }
        ]
        """));
    private readonly Watcher watcher;
    private readonly SceneObject pin = new("Pin"), glow = new("Glow");
    private readonly TimelinePlayer player;

    public TimelineTests()
    {
        Assert.Empty(ContentMistakes.All);
        watcher = new SceneObject("Watcher").AddComponent<Watcher>();
        player = watcher.SceneObject.AddComponent<TimelinePlayer>();
        player.Timeline = Library.Get<Timeline>("Arrival");
        player.Bind("Watch", watcher);
        player.Bind("Signals", watcher);
        player.Bind("Pin", pin.Transform);
        player.Bind("Glow", glow);
        player.Bind("Move", glow);
        player.Played += () => watcher.Log.Add("played");
        player.Stopped += () => watcher.Log.Add(player.IsGraphValid ? "stopped" : "stopped too late");
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void TracksPlayInOrderAndTheEndIsTold()
    {
        player.Play();
        Frames(1);
        Assert.False(glow.IsActive);
        Frames(3);
        Assert.Equal((2f, true), (pin.Transform.LocalPosition.Y, glow.IsActive));
        Assert.Equal(new(7, 1.5f, 0), glow.Transform.LocalPosition);
        Frames(1);
        Assert.Equal(["build", "played", "land", "start one", "land", "start two", "stopped"], watcher.Log);
        Assert.Equal(["0:0 0:0", "0:0 0:0", "0.25:0.5 0:0", "0.5:0 0:0", "0.5:0 0.1:0"], watcher.Weights);
        Assert.Equal((4f, true, false, false), (pin.Transform.LocalPosition.Y, glow.IsActive, player.IsPlaying, player.IsGraphValid));
    }

    [Fact]
    public void CodeCanHoldSpeedUpJumpAndExchangeClips()
    {
        player.Timeline.FindTrack("Pin").FindClip("Move").Content = Library.Get<AnimationClip>("Sink");
        player.Play();
        player.Speed = 0;
        Frames(4);
        Assert.Equal(0, player.Time);
        player.Speed = 3;
        Frames(1);
        Assert.Equal(-2, pin.Transform.LocalPosition.Y);
        watcher.JumpTo = 0.5f;
        Frames(1);
        Assert.True(player.IsPlaying);
        player.Speed = 1;
        Frames(1);
        Assert.Equal((0.5f, 0f), (player.Time, pin.Transform.LocalPosition.Y));
        player.Stop();
        Assert.Equal("stopped", watcher.Log[^1]);
        Frames(1);
        Assert.False(player.IsGraphValid);
    }

    [Fact]
    public void AStoppedHandlerMayPlayTheNextTimeline()
    {
        int rounds = 0;
        player.Stopped += () =>
        {
            if (++rounds == 1) player.Play();
        };
        player.Play();
        Frames(6);
        Assert.True(player.IsPlaying && player.IsGraphValid);
        Frames(6);
        Assert.Equal((2, false), (rounds, player.IsGraphValid));
    }

    private void Frames(int count)
    {
        for (int i = 0; i < count; i++) game.Frame(0.25);
    }
}
