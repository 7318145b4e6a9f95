namespace Game.Audio;

/// <summary>A sound by its occasion.</summary>
public class AudioEvent : DataAsset
{
    /// <summary>Plays the sound.</summary>
    public void Trigger(float volumeModifier)
    {
    }
}
