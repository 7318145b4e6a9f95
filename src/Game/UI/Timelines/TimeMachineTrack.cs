using Engine.Animation;

namespace Game.UI.Timelines;

public enum TimeMachineAction
{
    /// <summary>Names a time that others jump to.</summary>
    Marker,
    JumpToTime,
    JumpToMarker,
    /// <summary>Holds the sequence until its player's speed is set again; once for each graph.</summary>
    Pause,
}

/// <summary>What happens when the playhead comes into a clip and its condition holds.</summary>
[Fields]
public sealed class TimeMachineClip : ITimelineContent
{
    [Field] private TimeMachineAction action;
    [Field] private TimeMachineCondition condition;
    [Field] private bool invertCondition;
    [Field] private string markerLabel = "";
    [Field] private string markerToJumpTo = "";
    [Field] private float timeToJumpTo;

    public TimeMachineAction Action => action;
    public string MarkerLabel => markerLabel;
    public string MarkerToJumpTo => markerToJumpTo;
    public float TimeToJumpTo => timeToJumpTo;
    public bool ConditionMet => condition.Requirement != invertCondition;
}

/// <summary>Lets a sequence branch, repeat and pause while it plays.</summary>
[Fields]
public sealed class TimeMachineTrack : TimelineTrack
{
    protected override TimelineMixer CreateMixer() => new TimeMachineMixer();
}

internal sealed class TimeMachineMixer : TimelineMixer
{
    private readonly Dictionary<string, float> markers = [];
    private readonly HashSet<TimelineInput> passedPauses = [];

    protected override void Build()
    {
        foreach (TimelineInput input in Inputs)
            if (input.Clip.Content is TimeMachineClip { Action: TimeMachineAction.Marker } marker) markers.TryAdd(marker.MarkerLabel, input.Clip.Start);
    }

    /// <summary>A slow frame may pass a whole clip, which then still counts.</summary>
    protected override void StartClip(TimelineInput input)
    {
        if (input.Weight == 0) Execute(input);
    }

    protected override void Evaluate()
    {
        foreach (TimelineInput input in Inputs)
            if (input.Weight > 0) Execute(input);
    }

    private void Execute(TimelineInput input)
    {
        TimeMachineClip clip = (TimeMachineClip)input.Clip.Content;
        if (clip.Action == TimeMachineAction.Marker || passedPauses.Contains(input) || !clip.ConditionMet) return;
        switch (clip.Action)
        {
            case TimeMachineAction.JumpToTime:
                Player.Time = clip.TimeToJumpTo;
                break;
            case TimeMachineAction.JumpToMarker when markers.TryGetValue(clip.MarkerToJumpTo, out float time):
                Player.Time = time;
                break;
            case TimeMachineAction.JumpToMarker:
                throw new KeyNotFoundException($"The track {Track.Name} has no marker \"{clip.MarkerToJumpTo}\" to jump to.");
            case TimeMachineAction.Pause:
                Player.Speed = 0;
                passedPauses.Add(input);
                break;
        }
    }
}
