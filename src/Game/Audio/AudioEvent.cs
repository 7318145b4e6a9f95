namespace Game.Audio;

/// <summary>The occasion of a sound. Two events of one name are the same occasion.</summary>
public class AudioEvent : DataAsset
{
    /// <summary>How loud the last <see cref="AudioTriggers.Trigger"/> wanted it, from 0 to 1.</summary>
    public float VolumeModifier { get; internal set; }

    public override bool Equals(object other) => other is AudioEvent audioEvent && audioEvent != null && audioEvent.Name == Name;
    public override int GetHashCode() => Name.GetHashCode(StringComparison.Ordinal);
}

/// <summary>What an event does also where content has none: nothing is heard then.</summary>
public static class AudioTriggers
{
    extension(AudioEvent audioEvent)
    {
        public void Trigger(float volumeModifier)
        {
            if (audioEvent == null || AudioManager.Instance == null) return;
            audioEvent.VolumeModifier = volumeModifier;
            AudioManager.Instance.PlayEvent(audioEvent);
        }

        public void Pause()
        {
            if (AudioManager.Instance != null) AudioManager.Instance.Pause(audioEvent);
        }
    }
}
