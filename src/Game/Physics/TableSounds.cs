using Game.Audio;

namespace Game.Physics;

/// <summary>Lets what happens on the table be heard.</summary>
public sealed class TableSounds : Behaviour
{
    [Field] private AudioEvent weakShot;
    [Field] private AudioEvent strongShot;
    [Field] private AudioEvent ballCollision;
    [Field] private AudioEvent cushionCollision;
    [Field] private AudioEvent pocket;

    protected override void Initialize() => GetComponent<Table>().SoundMade += Play;

    private void Play(TableSound sound, float loudness) => EventOf(sound).Trigger(loudness);

    private AudioEvent EventOf(TableSound sound) => sound switch
    {
        TableSound.WeakShot => weakShot,
        TableSound.StrongShot => strongShot,
        TableSound.BallCollision => ballCollision,
        TableSound.CushionCollision => cushionCollision,
        _ => pocket
    };
}
