/*
 * Places the bound object each frame from the clips that the playhead has touched. The mixer looks
 * up the transform once, in Build; Evaluate turns a clip's time into a share of its length, which
 * MoveClip eases and blends. Between clips the object is left alone, and of overlapping clips the
 * later in the list wins.
 */
using System.Numerics;
using Engine.Interface;
using Engine.Objects;

namespace Engine.Animation;

/// <summary>Moves the bound object along straight lines; an interface rectangle by its anchored position.</summary>
[Fields]
public sealed class MoveTrack : TimelineTrack
{
    protected internal override TimelineMixer CreateMixer() => new Mixer();

    private sealed class Mixer : TimelineMixer
    {
        private Transform moved;

        protected override void Build() => moved = TargetAs<Transform>();

        protected override void Evaluate()
        {
            if (moved == null) return;
            foreach (TimelineInput input in Inputs)
            {
                if (!input.IsTouched || input.Clip.Content is not MoveClip way) continue;
                // A clip without length goes straight to its end.
                Vector2 place = way.At(input.Clip.Length > 0 ? input.Time / input.Clip.Length : 1);
                if (moved is UIRect rect) rect.AnchoredPosition = place;
                else moved.LocalPosition = new(place, moved.LocalPosition.Z);
            }
        }
    }
}

/// <summary>A way from one place to another.</summary>
[Fields]
public sealed class MoveClip : ITimelineContent
{
    [Field] private Vector2 from, to;
    [Field] private Ease ease;

    /// <summary>
    /// Lerp does not clamp, so BackOut, about 1.09 at share 0.5, passes beyond the end.
    /// </summary>
    public Vector2 At(float share) => Vector2.Lerp(from, to, ease.At(share));
}
