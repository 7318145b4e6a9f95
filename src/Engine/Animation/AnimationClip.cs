using Engine.Objects;

namespace Engine.Animation;

/// <summary>
/// Values over time. A track is named by what it moves: "Icon/CanvasGroup.Alpha" is a member of a component on the
/// child "Icon", "Transform.LocalScale.x" a part of one on the object itself, "Icon/Active" the child's own flag.
/// A single curve moves all parts of a vector alike. Events call methods of the animated object's components.
/// </summary>
public sealed class AnimationClip : DataAsset, ITimelineContent
{
    [Field] private float length;
    [Field] private bool loop;
    [Field] private Dictionary<string, Curve> tracks = [];
    [Field] private ClipEvent[] events = [];

    /// <summary>Seconds up to the last key or event, unless the clip says otherwise.</summary>
    public float Length
    {
        get
        {
            if (length > 0) return length;
            float last = 0;
            foreach (Curve curve in tracks.Values) last = Math.Max(last, curve.End);
            foreach (ClipEvent called in events) last = Math.Max(last, called.Time);
            return last;
        }
    }

    public bool IsLooping => loop;
    public IReadOnlyDictionary<string, Curve> Tracks => tracks;
    public IReadOnlyList<ClipEvent> Events => events;
}

/// <summary>A method without arguments that is called when a clip passes a time.</summary>
[Fields]
public sealed class ClipEvent
{
    [Field] private float at;
    [Field] private string call;

    public float Time => at;
    public string Method => call;
}
