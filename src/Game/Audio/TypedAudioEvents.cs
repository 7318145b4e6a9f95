/*
 * Gives certain sounds a class of their own that adds nothing to AudioEvent, so that AudioEvents
 * can check by exact type whether the asset at a place is the one meant. The class plays no part
 * in equality: two events of different classes but one name still count as equal.
 */
namespace Game.Audio;

// Events whose class tells which role they play.
public sealed class BarProgressAudioEvent : AudioEvent;
public sealed class CrownRewardAudioEvent : AudioEvent;
public sealed class DailyBonusAppearAudioEvent : AudioEvent;
public sealed class DailyBonusExplosionAudioEvent : AudioEvent;
public sealed class DailyBonusIdleAudioEvent : AudioEvent;
public sealed class DailyBonusMenuAppearAudioEvent : AudioEvent;
public sealed class DailyBonusMenuCheckAudioEvent : AudioEvent;
public sealed class DailyBonusMenuTearAudioEvent : AudioEvent;
public sealed class DailyBonusMenuTomorrowAudioEvent : AudioEvent;
public sealed class DailyBonusRevealAudioEvent : AudioEvent;
/// <summary>
/// The pocket item and pocket reward events have the places 51 to 59 and 61.
/// </summary>
public sealed class PocketItemAppearAudioEvent : AudioEvent;
public sealed class PocketItemCollectAudioEvent : AudioEvent;
public sealed class PocketItemEnterAudioEvent : AudioEvent;
public sealed class PocketItemIdleAudioEvent : AudioEvent;
public sealed class PocketItemWooshAudioEvent : AudioEvent;
public sealed class PocketRewardAppearAudioEvent : AudioEvent;
public sealed class PocketRewardCollectAudioEvent : AudioEvent;
public sealed class PocketRewardEnterAudioEvent : AudioEvent;
public sealed class PocketRewardIdleAudioEvent : AudioEvent;
public sealed class PocketRewardWooshAudioEvent : AudioEvent;
