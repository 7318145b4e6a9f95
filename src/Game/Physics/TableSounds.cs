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

    /// <summary>Most touches have a tenth of a full shot's force or less. Taken as their volume, that would hardly be heard.</summary>
    private void Play(TableSound sound, float loudness) => EventOf(sound).Trigger(MathF.Sqrt(loudness));

    private AudioEvent EventOf(TableSound sound) => sound switch
    {
        TableSound.WeakShot => weakShot,
        TableSound.StrongShot => strongShot,
        TableSound.BallCollision => ballCollision,
        TableSound.CushionCollision => cushionCollision,
        _ => pocket
    };
}
