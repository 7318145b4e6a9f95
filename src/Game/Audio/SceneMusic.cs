using Game.Variables;

namespace Game.Audio;

/// <summary>Plays a piece for as long as its object is there and the player wants music. The next time it goes on where it stopped.</summary>
public sealed class SceneMusic : Behaviour
{
    [Field] private AudioEvent music;
    [Field] private BoolVariable musicEnabled;

    protected override void Begin() => musicEnabled.Follow(this, Follow);
    protected override void Teardown() => music.Pause();

    private void Follow(bool isWanted)
    {
        if (isWanted) AudioManager.Instance.Resume(music);
        else music.Pause();
    }
}
