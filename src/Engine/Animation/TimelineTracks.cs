/*
 * Provides tracks that play animations, show and hide, or send messages, on the bound scene object
 * or the one that a bound component stands on. The player calls each mixer's Advance every frame;
 * the base version moves the inputs and then calls Evaluate, where the first two do their work,
 * while SignalTrack replaces Advance and checks its markers itself. Without a target they do
 * nothing.
 */
using Engine.Objects;

namespace Engine.Animation;

/// <summary>Plays animation clips on the bound object, over whatever its animator does.</summary>
[Fields]
public sealed class AnimationTrack : TimelineTrack
{
    protected internal override TimelineMixer CreateMixer() => new Mixer();

    private sealed class Mixer : TimelineMixer
    {
        private ClipRun[] runs;
        private float[] shownUpTo;

        protected override void Build()
        {
            runs = new ClipRun[Inputs.Length];
            shownUpTo = new float[Inputs.Length];
        }

        protected override void Evaluate()
        {
            for (int i = 0; i < Inputs.Length; i++)
            {
                TimelineInput input = Inputs[i];
                // A playhead that jumped back inside the clip needs a new run, or the step below
                // would be negative.
                if (!input.IsTouched) runs[i] = null;
                else if (runs[i] == null || input.Time < shownUpTo[i]) Begin(i);
                if (runs[i] == null) continue;
                // Hands over only the time not yet shown: a clip entered at 0.3 gets 0 and then
                // 0.3, and at 0.5 it gets 0.2.
                runs[i].Advance(input.Time - shownUpTo[i]);
                shownUpTo[i] = input.Time;
            }
        }

        private void Begin(int i)
        {
            SceneObject target = Target as SceneObject ?? (Target as Component)?.SceneObject;
            runs[i] = target != null && Inputs[i].Clip.Content is AnimationClip clip && clip != null ? new(clip, target) : null;
            runs[i]?.Advance(0);
            shownUpTo[i] = 0;
        }
    }
}

/// <summary>Shows the bound object during its clips and hides it between them. A clip that lasts to the end leaves it shown.</summary>
[Fields]
public sealed class ActivationTrack : TimelineTrack
{
    protected internal override TimelineMixer CreateMixer() => new Mixer();

    private sealed class Mixer : TimelineMixer
    {
        protected override void Evaluate()
        {
            SceneObject target = Target as SceneObject ?? (Target as Component)?.SceneObject;
            if (target == null) return;
            bool isShown = false;
            // IsTouched also counts a clip that ended or was passed whole in this frame.
            foreach (TimelineInput input in Inputs) isShown |= input.IsTouched;
            target.SetActive(isShown);
        }
    }
}

/// <summary>Calls methods of the bound object's components at its markers.</summary>
[Fields]
public sealed class SignalTrack : TimelineTrack
{
    [Field] private ClipEvent[] markers = [];

    /// <summary>
    /// Counts markers instead of clips, so that the timeline lasts until the last marker is
    /// reached.
    /// </summary>
    public override float End => markers.Length == 0 ? 0 : markers.Max(static marker => marker.Time);

    protected internal override TimelineMixer CreateMixer() => new Mixer(markers);

    private sealed class Mixer(ClipEvent[] markers) : TimelineMixer
    {
        internal override void Advance(float from, float to)
        {
            foreach (ClipEvent marker in markers)
            {
                // Looked up for each marker, as a method called by an earlier one may have
                // destroyed the object.
                SceneObject target = Target as SceneObject ?? (Target as Component)?.SceneObject;
                // The range leaves out from and includes to, so consecutive frames do not send a
                // marker twice. Playing from the start has from = -1 and to = 0, which catches a
                // marker at 0.
                if (target != null && marker.Time > from && marker.Time <= to) target.SendMessage(marker.Method);
            }
        }
    }
}
