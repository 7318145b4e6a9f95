/*
 * Triggers the configured audio event on each click of the Button on the same object, through a
 * handler added in Initialize and removed in Teardown.
 */
using Engine.Interface;
using Game.Audio;

namespace Game.UI.Buttons;

/// <summary>Gives a button a sound of its own.</summary>
public sealed class PlayAudioEventOnButtonClick : Behaviour
{
    [Field(Optional = true)] private AudioEvent audioEvent;

    private Button button;

    protected override void Initialize()
    {
        button = GetComponent<Button>();
        button.OnClick.Add(Play);
    }

    protected override void Teardown() => button.OnClick.Remove(Play);

    private void Play()
    {
        audioEvent.Trigger(1);
    }
}
