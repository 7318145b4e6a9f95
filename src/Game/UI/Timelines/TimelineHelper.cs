using Engine.Animation;

namespace Game.UI.Timelines;

/// <summary>The object for each track, by the track's name.</summary>
public sealed class TimelineTrackOutputBindings : Dictionary<string, EngineObject>;

/// <summary>What to do with clips, by their names; mostly to give them other contents.</summary>
public sealed class TimelineTrackClipHandler : Dictionary<string, Action<TimelineClip>>;

/// <summary>What to do with the clips of each track, by the track's name.</summary>
public sealed class TimelineTracksClipHandler : Dictionary<string, TimelineTrackClipHandler>;

/// <summary>Adapts an authored sequence to the objects and results at hand before it plays.</summary>
public static class TimelineHelper
{
    public static void SetTimelineToDirector(
        TimelinePlayer director, Timeline timeline, TimelineTrackOutputBindings outputBindings = null, TimelineTracksClipHandler clipHandlers = null)
    {
        director.Timeline = timeline;
        Setup(director, outputBindings, clipHandlers);
    }

    public static void Setup(TimelinePlayer director, TimelineTrackOutputBindings outputBindings = null, TimelineTracksClipHandler clipHandlers = null)
    {
        if (outputBindings == null && clipHandlers == null || director.Timeline == null) return;
        foreach (TimelineTrack track in director.Timeline.Tracks)
        {
            if (outputBindings != null && outputBindings.TryGetValue(track.Name, out EngineObject bound)) director.Bind(track.Name, bound);
            if (clipHandlers == null || !clipHandlers.TryGetValue(track.Name, out TimelineTrackClipHandler handlers)) continue;
            foreach (TimelineClip clip in track.Clips)
                if (handlers.TryGetValue(clip.Name, out Action<TimelineClip> handle)) handle(clip);
        }
        director.RebuildGraph();
    }
}
