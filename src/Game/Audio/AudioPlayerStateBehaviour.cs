/*
 * Triggers its event at full loudness when the state is entered and, if forceStopAtExit is set,
 * pauses it when the state is left.
 */
using Engine.Animation;

namespace Game.Audio;

/// <summary>Sounds when an animator enters a state.</summary>
[Fields]
public sealed class AudioPlayerStateBehaviour : StateHook
{
    [Field] private AudioEvent audioEvent;
    [Field] private bool forceStopAtExit;

    public override void Entered(Animator animator) => audioEvent.Trigger(1);

    public override void Left(Animator animator)
    {
        if (forceStopAtExit) audioEvent.Pause();
    }
}
