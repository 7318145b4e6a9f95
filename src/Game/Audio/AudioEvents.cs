/*
 * Maps fixed places in the audio manager's sample list to the events found there, so that code can
 * name a shared sound without holding a reference to its asset. A property passes its index and
 * expected class to Get, which answers from a cache or else reads the key of the sample at that
 * place. Until AudioManager has an instance the answer is null, which AudioTriggers.Trigger
 * accepts in silence. The constants, the order of the sample list and the length of the cache have
 * to agree.
 */
namespace Game.Audio;

/// <summary>The game's shared sounds, by their fixed places in the audio manager's list of samples.</summary>
public static class AudioEvents
{
    /// <summary>
    /// Places count from 0 in SampleDictionary.Entries. Putting a sample in or taking one out
    /// before the end of that list shifts all later ones, so the list and these constants must
    /// change together.
    /// </summary>
    public const int BallCollisionIndex = 0;
    public const int ChangeTurnIndex = 1;
    public const int CueStrongIndex = 2;
    public const int CueWeakIndex = 3;
    public const int CushionCollisionIndex = 4;
    public const int FoulIndex = 5;
    public const int PocketIndex = 6;
    public const int RackIndex = 7;
    public const int ButtonIndex = 8;
    public const int BallSpawnIndex = 9;
    public const int PopupInIndex = 10;
    public const int PopupOutIndex = 11;
    public const int CoinsIndex = 12;
    public const int StarMeterUnlock1Index = 13;
    public const int StarMeterUnlock2Index = 14;
    public const int StarMeterUnlock3Index = 15;
    /// <summary>
    /// The numbered sounds of a family stand side by side: the n-th extraction is at 15 + n, so the
    /// third is at 18.
    /// </summary>
    public const int BallExtraction1Index = 16;
    public const int BallExtraction2Index = 17;
    public const int BallExtraction3Index = 18;
    public const int BallExtraction4Index = 19;
    public const int BallExtraction5Index = 20;
    public const int BallReachedMeter1Index = 21;
    public const int BallReachedMeter2Index = 22;
    public const int BallReachedMeterMultipleIndex = 23;
    public const int AvatarMoveIndex = 24;
    public const int CityBonusIndex = 25;
    public const int CityStar1Index = 26;
    public const int CityStar2Index = 27;
    public const int CityStar3Index = 28;
    public const int CoinDoublerIndex = 29;
    public const int PocketGlowIndex = 30;
    public const int SpecialShot1Index = 31;
    public const int SpecialShot2Index = 32;
    public const int SpecialShot3Index = 33;
    public const int SpecialShot4Index = 34;
    public const int SpecialShotInARowIndex = 35;
    public const int StarRoadCollectIndex = 36;
    public const int StarRoadFlowingIndex = 37;
    public const int StarRoadReadyIndex = 38;
    public const int UnlockNewLevelIndex = 39;
    public const int WinApplauseIndex = 40;
    public const int WinStar1Index = 41;
    public const int WinStar2Index = 42;
    public const int WinStar3Index = 43;
    /// <summary>
    /// From here on the places belong to events with classes of their own, declared among the typed
    /// events.
    /// </summary>
    public const int DailyBonusAppearAudioEventIndex = 44;
    public const int DailyBonusExplosionAudioEventIndex = 45;
    public const int DailyBonusIdleAudioEventIndex = 46;
    public const int DailyBonusMenuCheckAudioEventIndex = 47;
    public const int DailyBonusMenuTearAudioEventIndex = 48;
    public const int DailyBonusMenuTomorrowAudioEventIndex = 49;
    public const int DailyBonusRevealAudioEventIndex = 50;
    public const int PocketRewardAppearAudioEventIndex = 51;
    public const int PocketRewardCollectAudioEventIndex = 52;
    public const int PocketRewardEnterAudioEventIndex = 53;
    public const int PocketRewardIdleAudioEventIndex = 54;
    public const int PocketRewardWooshAudioEventIndex = 55;
    public const int PocketItemCollectAudioEventIndex = 56;
    public const int PocketItemEnterAudioEventIndex = 57;
    public const int PocketItemAppearAudioEventIndex = 58;
    public const int PocketItemIdleAudioEventIndex = 59;
    /// <summary>
    /// Stands apart from the other daily bonus menu sounds, at 60, because the number follows the
    /// list and not the name.
    /// </summary>
    public const int DailyBonusMenuAppearAudioEventIndex = 60;
    public const int PocketItemWooshAudioEventIndex = 61;
    public const int BarProgressIndex = 62;
    /// <summary>
    /// The highest place. A higher one needs a longer cache, or Get runs past the end of the array.
    /// </summary>
    public const int CrownRewardAudioEventIndex = 63;

    /// <summary>
    /// One slot for each place from 0 to 63. A slot stays null until its event has been found.
    /// </summary>
    private static readonly PerRun<AudioEvent[]> cached = new(static () => new AudioEvent[64]);

    /// <summary>
    /// Each access goes through Get, so an event that was missing earlier can still turn up later.
    /// </summary>
    public static AudioEvent Button => Get<AudioEvent>(ButtonIndex);
    public static AudioEvent PopupIn => Get<AudioEvent>(PopupInIndex);
    public static AudioEvent PopupOut => Get<AudioEvent>(PopupOutIndex);
    public static AudioEvent PocketGlow => Get<AudioEvent>(PocketGlowIndex);
    public static AudioEvent StarRoadReady => Get<AudioEvent>(StarRoadReadyIndex);
    /// <summary>
    /// The typed properties also check the class: if place 44 held a DailyBonusIdleAudioEvent, this
    /// would give null and not the wrong sound.
    /// </summary>
    public static DailyBonusAppearAudioEvent DailyBonusAppearAudioEvent => Get<DailyBonusAppearAudioEvent>(DailyBonusAppearAudioEventIndex);
    public static DailyBonusExplosionAudioEvent DailyBonusExplosionAudioEvent => Get<DailyBonusExplosionAudioEvent>(DailyBonusExplosionAudioEventIndex);
    public static DailyBonusIdleAudioEvent DailyBonusIdleAudioEvent => Get<DailyBonusIdleAudioEvent>(DailyBonusIdleAudioEventIndex);
    public static DailyBonusMenuCheckAudioEvent DailyBonusMenuCheckAudioEvent => Get<DailyBonusMenuCheckAudioEvent>(DailyBonusMenuCheckAudioEventIndex);
    public static DailyBonusMenuTearAudioEvent DailyBonusMenuTearAudioEvent => Get<DailyBonusMenuTearAudioEvent>(DailyBonusMenuTearAudioEventIndex);
    public static DailyBonusMenuTomorrowAudioEvent DailyBonusMenuTomorrowAudioEvent =>
        Get<DailyBonusMenuTomorrowAudioEvent>(DailyBonusMenuTomorrowAudioEventIndex);
    public static DailyBonusRevealAudioEvent DailyBonusRevealAudioEvent => Get<DailyBonusRevealAudioEvent>(DailyBonusRevealAudioEventIndex);
    public static DailyBonusMenuAppearAudioEvent DailyBonusMenuAppearAudioEvent => Get<DailyBonusMenuAppearAudioEvent>(DailyBonusMenuAppearAudioEventIndex);
    public static BarProgressAudioEvent BarProgress => Get<BarProgressAudioEvent>(BarProgressIndex);
    public static CrownRewardAudioEvent CrownRewardAudioEvent => Get<CrownRewardAudioEvent>(CrownRewardAudioEventIndex);

    /// <summary>The event at a place, if it is exactly of this class.</summary>
    private static T Get<T>(int index) where T : AudioEvent
    {
        // The cast below holds only while a place is always asked for with the same class, since
        // the cache does not record which class was wanted.
        AudioEvent found = cached.Value[index];
        if (found != null) return (T)found;
        IReadOnlyList<AudioSample> samples = AudioManager.Instance == null ? [] : AudioManager.Instance.SampleDictionary.Entries;
        // The type must match exactly, so a plain AudioEvent lookup refuses a derived event too. A
        // miss is not cached, and the next call searches again.
        if (index < samples.Count && samples[index].Key is { } named && named.GetType() == typeof(T)) cached.Value[index] = named;
        return (T)cached.Value[index];
    }
}
