using Game.Variables;

namespace Game.Audio;

/// <summary>Plays a piece for as long as its scene is shown and the player wants music. The next time it goes on where it stopped.</summary>
public sealed class SceneMusic : Behaviour
{
    [Field] private AudioEvent music;
    [Field] private BoolVariable musicEnabled;
    /// <summary>The scene may stay dark, because it only leads on to another one.</summary>
    [Field] private BoolVariable isSceneShown;

    protected override void Begin()
    {
        musicEnabled.Subscribe(this, _ => Follow());
        isSceneShown.Follow(this, _ => Follow());
    }

    protected override void Teardown() => music.Pause();

    private void Follow()
    {
        if (musicEnabled.Value && isSceneShown.Value) AudioManager.Instance.Resume(music);
        else music.Pause();
    }
}
