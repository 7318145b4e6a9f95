namespace Game.Audio;

/// <summary>Sounds that the animation of the consecutive-rewards ribbon calls.</summary>
public sealed class ConsecutiveRewardAudio : Behaviour
{
    public void PlayMenuAppear() => AudioEvents.DailyBonusMenuAppearAudioEvent.Trigger(1);
    public void PlayMenuCheck() => AudioEvents.DailyBonusMenuCheckAudioEvent.Trigger(1);
    public void PlayMenuTear() => AudioEvents.DailyBonusMenuTearAudioEvent.Trigger(1);
    public void PlayTomorrow() => AudioEvents.DailyBonusMenuTomorrowAudioEvent.Trigger(1);
}

/// <summary>Sounds that the animation of an opening box calls.</summary>
public sealed class OpenBoxAnimationAudio : Behaviour
{
    public void PlayAppear() => AudioEvents.DailyBonusAppearAudioEvent.Trigger(1);
    public void PlayExplosion() => AudioEvents.DailyBonusExplosionAudioEvent.Trigger(1);
    public void PlayIdle() => AudioEvents.DailyBonusIdleAudioEvent.Trigger(1);
    public void PlayReveal() => AudioEvents.DailyBonusRevealAudioEvent.Trigger(1);
}
