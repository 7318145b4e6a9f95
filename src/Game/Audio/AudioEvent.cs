namespace Game.Audio;

/// <summary>The occasion of a sound. Two events of one name are the same occasion.</summary>
public class AudioEvent : DataAsset
{
    /// <summary>How loud the last <see cref="Trigger"/> wanted it, from 0 to 1.</summary>
    public float VolumeModifier { get; private set; }

    public void Trigger(float volumeModifier)
    {
        VolumeModifier = volumeModifier;
        AudioManager manager = AudioManager.Instance;
        if (manager != null) manager.PlayEvent(this);
    }

    public void Pause()
    {
        AudioManager manager = AudioManager.Instance;
        if (manager != null) manager.Pause(this);
    }

    public override bool Equals(object other) => other is AudioEvent audioEvent && audioEvent != null && audioEvent.Name == Name;
    public override int GetHashCode() => Name.GetHashCode(StringComparison.Ordinal);
}
