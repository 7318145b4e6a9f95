using Engine.Objects;
using Engine.Running;

namespace Engine.Animation;

/// <summary>A clip being played on an object.</summary>
internal sealed class ClipRun
{
    private readonly SceneObject root;
    private readonly ClipTrack[] tracks;
    private readonly float length;
    private float calledUpTo = -1;
    private bool isFresh = true;

    public ClipRun(AnimationClip clip, SceneObject root)
    {
        Clip = clip;
        this.root = root;
        length = clip.Length;
        List<ClipTrack> found = [];
        foreach ((string name, Curve curve) in clip.Tracks)
        {
            try
            {
                found.Add(new(root, name, curve));
            }
            catch (FormatException fault)
            {
                Log.Warning($"The clip {clip.Name} cannot move \"{name}\": {fault.Message}.");
            }
        }
        tracks = [.. found];
    }

    public AnimationClip Clip { get; }
    public float Time { get; private set; }
    /// <summary>Whether the last moment of a clip that does not loop has been shown.</summary>
    public bool IsEnded { get; private set; }

    /// <summary>Shows the next moment and calls the events up to it. The first call shows the beginning.</summary>
    public void Advance(float seconds)
    {
        if (IsEnded) return;
        if (!isFresh) Time += seconds;
        isFresh = false;
        if (!Clip.IsLooping) IsEnded = Time >= length;
        bool isWrapped = Clip.IsLooping && length > 0 && Time >= length;
        if (isWrapped) Time %= length;
        else Time = Math.Min(Time, length);
        Show(Time);
        if (isWrapped)
        {
            CallEvents(length);
            calledUpTo = -1;
        }
        CallEvents(Time);
    }

    /// <summary>Shows a moment without calling anything.</summary>
    public void Show(float time)
    {
        foreach (ref readonly ClipTrack track in tracks.AsSpan()) track.Show(time);
    }

    /// <summary>Calls the events between the last call and a time.</summary>
    public void CallEvents(float time)
    {
        float from = calledUpTo;
        calledUpTo = time;
        IReadOnlyList<ClipEvent> events = Clip.Events;
        for (int i = 0; i < events.Count && root != null; i++)
            if (events[i].Time > from && events[i].Time <= time) root.SendMessage(events[i].Method);
    }
}
