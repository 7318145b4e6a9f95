using Engine.Objects;
using Engine.Running;

namespace Engine.Animation;

/// <summary>Plays a timeline once, in game time, for the objects bound to its tracks.</summary>
public sealed class TimelinePlayer : PlayedBehaviour
{
    /// <summary>Earlier than anything on a track.</summary>
    private const float BeforeAll = -1;

    [Field(Optional = true)] private Timeline timeline;
    [Field] private Dictionary<string, EngineObject> bindings = [];
    [Field] private bool playOnActivate;

    private TimelineMixer[] graph;
    private float time, length, playedUpTo = BeforeAll, speed = 1;
    private bool isFresh, isStopping;

    /// <summary>Raised when playing starts.</summary>
    public event Action Played;
    /// <summary>Raised at the end and by <see cref="Stop"/>, while the graph is still valid.</summary>
    public event Action Stopped;

    /// <summary>A new one is taken up when the graph is next built.</summary>
    public Timeline Timeline { get => timeline; set => timeline = value; }

    public bool IsPlaying { get; private set; }
    /// <summary>Whether there is something to play on: from the first play or rebuild until after the stop.</summary>
    public bool IsGraphValid => graph != null;

    /// <summary>Seconds from the start. A time set here is played from in the next frame.</summary>
    public float Time
    {
        get => time;
        set
        {
            time = Math.Max(0, value);
            playedUpTo = MathF.BitDecrement(time);
            isFresh = true;
        }
    }

    /// <summary>How fast the graph runs; 0 holds it. Each new graph starts at 1.</summary>
    public float Speed
    {
        get => speed;
        set => speed = Math.Max(0, value);
    }

    /// <summary>Names the object that a track works on. Takes effect when the graph is next built.</summary>
    public void Bind(string track, EngineObject target) => bindings[track] = target;

    public EngineObject BoundTo(string track) => bindings.GetValueOrDefault(track);

    /// <summary>Makes all mixers anew from the timeline and the bindings as they are now.</summary>
    public void RebuildGraph()
    {
        speed = 1;
        graph = null;
        if (timeline == null) return;
        length = timeline.Length;
        graph = new TimelineMixer[timeline.Tracks.Count];
        for (int i = 0; i < graph.Length; i++)
        {
            TimelineTrack track = timeline.Tracks[i];
            graph[i] = track.CreateMixer();
            graph[i].Build(this, track, BoundTo(track.Name));
        }
    }

    /// <summary>Plays on from <see cref="Time"/>.</summary>
    public void Play()
    {
        if (IsPlaying) return;
        if (graph == null || isStopping) RebuildGraph();
        if (graph == null) return;
        IsPlaying = true;
        isFresh = true;
        Guard.CallEach(Played);
    }

    /// <summary>Ends playing where it stands; the next play starts from the beginning.</summary>
    public void Stop()
    {
        if (!IsPlaying || isStopping) return;
        TimelineMixer[] ended = graph;
        IsPlaying = false;
        time = 0;
        playedUpTo = BeforeAll;
        isStopping = true;
        Guard.CallEach(Stopped);
        isStopping = false;
        if (ReferenceEquals(graph, ended)) graph = null;
    }

    protected override void Activate()
    {
        base.Activate();
        if (playOnActivate) Play();
    }

    protected override void Deactivate() => Stop();

    internal override void Advance()
    {
        if (!IsPlaying) return;
        TimelineMixer[] played = graph;
        float from = playedUpTo, to = Math.Min(length, time + (isFresh ? 0 : Running.Time.Delta * speed));
        isFresh = false;
        time = playedUpTo = to;
        foreach (TimelineMixer mixer in played)
        {
            mixer.Advance(from, to);
            if (!IsPlaying || !ReferenceEquals(graph, played)) return;
        }
        if (time >= length && !isFresh) Stop();
    }
}
