namespace Game.Audio;

/// <summary>The sounds that belong to no single screen.</summary>
public static class AudioEvents
{
    private static readonly PerRun<AudioEvent> silence = new(static () => DataAsset.Create<AudioEvent>("Silence"));

    public static AudioEvent Button => silence.Value;
    public static AudioEvent PopupIn => silence.Value;
    public static AudioEvent PopupOut => silence.Value;
}
