using System.Numerics;
using Engine.Animation;
using Engine.Interface;
using Game.Audio;
using Game.UI.Motion;

namespace Game.Map.Sequences;

/// <summary>A jump of the pin. Whoever plays it says beforehand from where to where.</summary>
public sealed class LevelJumpClipSettings : DataAsset, ITimelineContent
{
    /// <summary>From this share of its clip on, the jump is over.</summary>
    private const float Landed = 0.96f;

    [Field] private AudioEvent sound;
    [Field] private float curveHeight = 10;
    [Field] private Curve easing;

    public Vector2 From { get; set; }
    public Vector2 To { get; set; } = Vector2.One;
    public AudioEvent Sound => sound;

    /// <summary>The point of the arc after a share of the time.</summary>
    public Vector2 At(float share)
    {
        Vector2 lift = new(0, curveHeight);
        return BezierHelper.GetPositionInBezier(From, From + lift, To, To + lift, easing.Evaluate(share > Landed ? 1 : share));
    }
}

/// <summary>Moves the bound rectangle along the arc of its clip, and holds it at the arc's ends before and after. Several arcs are averaged.</summary>
[Fields]
public sealed class LevelJumpTrack : TimelineTrack
{
    protected override TimelineMixer CreateMixer() => new LevelJumpMixer();

    private sealed class LevelJumpMixer : TimelineMixer
    {
        protected override void StartClip(TimelineInput input)
        {
            if (input.Clip.Content is LevelJumpClipSettings jump) jump.Sound.Trigger(1);
        }

        protected override void Evaluate()
        {
            if (TargetAs<UIRect>() is not { } jumper || Inputs.IsEmpty) return;
            Vector2 sum = Vector2.Zero;
            foreach (TimelineInput input in Inputs)
                if (input.Clip.Content is LevelJumpClipSettings jump) sum += jump.At(input.Time / input.Clip.Length);
            jumper.AnchoredPosition = sum / Inputs.Length;
        }
    }
}
