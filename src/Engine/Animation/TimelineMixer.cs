using Engine.Objects;

namespace Engine.Animation;

/// <summary>Plays one track for as long as its player's graph lives.</summary>
public abstract class TimelineMixer
{
    private TimelineInput[] inputs = [];

    protected TimelinePlayer Player { get; private set; }
    protected TimelineTrack Track { get; private set; }
    /// <summary>The object that the player bound to the track, or null.</summary>
    protected EngineObject Target { get; private set; }
    /// <summary>The track's clips in their order.</summary>
    protected ReadOnlySpan<TimelineInput> Inputs => inputs;

    /// <summary>Called once, when everything above is set.</summary>
    protected virtual void Build() { }
    /// <summary>Called when the playhead comes into a clip, also if it passes the whole clip in one frame.</summary>
    protected virtual void StartClip(TimelineInput input) { }
    /// <summary>Called every frame, inside and outside clips.</summary>
    protected virtual void Evaluate() { }

    /// <summary>The bound object as a component or interface, looked up on the object it stands on if need be.</summary>
    protected T TargetAs<T>() where T : class =>
        Target == null ? null : Target as T ?? (Target as Component)?.GetComponent<T>() ?? (Target as SceneObject)?.GetComponent<T>();

    internal void Build(TimelinePlayer player, TimelineTrack track, EngineObject target)
    {
        Player = player;
        Track = track;
        Target = target;
        inputs = [.. track.Clips.Select(static clip => new TimelineInput(clip))];
        Build();
    }

    /// <summary>Plays what lies after one time and up to another.</summary>
    internal virtual void Advance(float from, float to)
    {
        foreach (TimelineInput input in inputs)
        {
            bool wasRunning = input.IsRunning;
            input.MoveTo(from, to);
            if (input.IsTouched && !wasRunning) StartClip(input);
        }
        Evaluate();
    }
}

/// <summary>A clip as its mixer sees it.</summary>
public sealed class TimelineInput(TimelineClip clip)
{
    public TimelineClip Clip => clip;
    /// <summary>Seconds since the clip's start, held at its ends.</summary>
    public float Time { get; private set; }
    /// <summary>0 outside the clip.</summary>
    public float Weight { get; private set; }

    /// <summary>Whether the playhead is inside.</summary>
    internal bool IsRunning { get; private set; }
    /// <summary>Whether any of the clip was played in this frame.</summary>
    internal bool IsTouched { get; private set; }

    internal void MoveTo(float from, float to)
    {
        Time = Math.Clamp(to - clip.Start, 0, clip.Length);
        Weight = clip.WeightAt(to);
        IsTouched = clip.Start <= to && clip.End > from;
        IsRunning = IsTouched && to < clip.End;
    }
}
