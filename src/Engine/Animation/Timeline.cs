using Engine.Objects;

namespace Engine.Animation;

/// <summary>An authored sequence: tracks that run side by side, each for an object that the player of the timeline names.</summary>
public sealed class Timeline : DataAsset
{
    [Field] private TimelineTrack[] tracks = [];

    public IReadOnlyList<TimelineTrack> Tracks => tracks;

    /// <summary>The end of the last clip or marker.</summary>
    public float Length => tracks.Length == 0 ? 0 : tracks.Max(static track => track.End);

    public TimelineTrack FindTrack(string name) => Array.Find(tracks, track => track.Name == name);
}

/// <summary>A row of clips. What they do is up to the mixer that a kind of track makes.</summary>
[Fields]
public abstract class TimelineTrack
{
    [Field] private string name = "";
    [Field] private TimelineClip[] clips = [];

    public string Name => name;
    public IReadOnlyList<TimelineClip> Clips => clips;
    public virtual float End => clips.Length == 0 ? 0 : clips.Max(static clip => clip.End);

    public TimelineClip FindClip(string name) => Array.Find(clips, clip => clip.Name == name);

    /// <summary>Makes what plays this track; called each time a player builds its graph.</summary>
    protected internal abstract TimelineMixer CreateMixer();
}

/// <summary>What a clip of a timeline holds: an animation, or the settings of a custom clip.</summary>
public interface ITimelineContent;

/// <summary>A stretch of a track.</summary>
[Fields]
public sealed class TimelineClip
{
    [Field] private string name = "";
    [Field] private float start, length, easeIn, easeOut;
    [Field] private ITimelineContent content;

    public string Name { get => name; set => name = value; }
    /// <summary>May be replaced before a player builds its graph.</summary>
    public ITimelineContent Content { get => content; set => content = value; }

    public float Start => start;
    /// <summary>As written, or else as long as the animation it holds.</summary>
    public float Length => length > 0 ? length : content is AnimationClip animation ? animation.Length : 0;
    public float End => start + Length;

    /// <summary>From 0 to 1: how much the clip counts at a time; 0 outside it.</summary>
    public float WeightAt(float time)
    {
        if (time < start || time >= End) return 0;
        float weight = 1;
        if (easeIn > 0) weight = Math.Min(weight, (time - start) / easeIn);
        if (easeOut > 0) weight = Math.Min(weight, (End - time) / easeOut);
        return weight;
    }
}
