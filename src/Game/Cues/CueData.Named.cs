/*
 * Gives code a fixed name for particular cues. Each property hands its id to WithId, which
 * searches the current collection anew at every read, so nothing is kept here and a later
 * CuesData.Replace takes effect at once. CuesService puts only available cues into that
 * collection, so a cue that is switched off in content gives null even after loading, and callers
 * have to allow for it.
 */
namespace Game.Cues;

// Each cue by an id that stays when its asset is renamed. They are null until the cues are loaded.
public sealed partial class CueData
{
    /// <summary>
    /// The id has to match the assetId stored in the cue's asset character for character; a
    /// mistyped one still compiles and just gives null.
    /// </summary>
    public static CueData OneBeginnerCue => WithId("ff72265014f9e48d8a8b7908d2ecfd1c");
    public static CueData TwoClassicCue => WithId("66251530b91d3484894e251b7ac560f7");
    public static CueData FourModernCue => WithId("91d53899e7ab74ed29ccdd3a740c20a3");
    public static CueData SixVictoryCue => WithId("e8ddc3385f21a41d5808e7aba820d83a");
    public static CueData EightTraditionalCue => WithId("d68b3971c872f4fbdad98e516279ad25");
    public static CueData NineSheepCue => WithId("932a64597359f4b77a039a7274dd7cc9");
    public static CueData ElevenDigitizedCue => WithId("16edd725fd4fc4c4cbc8f6c9437b3560");
    public static CueData ThirteenBronzeCue => WithId("e37e1d62e3a504829b87125df916b26d");
    public static CueData FifteenPotterCue => WithId("61e16e0045ee2421bb2e3f2021458c62");
    public static CueData SixteenRoyalBlueCue => WithId("afc1f1168994f425c835831e3d131937");
    public static CueData EighteenTitaniumCue => WithId("f033c5d8bd73a4eeb9c5fa059b72af3b");
    public static CueData TwentyBlackMatteCue => WithId("a6a251783f83f4229972c0defa487efa");
    public static CueData TwentyOneJadeCue => WithId("0c20808d1b0f74c9a865e5a247728925");
    public static CueData TwentyThreeFlameCue => WithId("a870c79c6d7564600866e14b54f3169f");
    public static CueData TwentyFourMillionaireCue => WithId("73e3fadd4dd4340b797d9496f99a9db3");
    public static CueData TwentySixRubyCue => WithId("86aa287376739439485bb8d7025e16b6");
    public static CueData TwentySevenJesterCue => WithId("2643913c99f0c4402864d7be894e6783");
    public static CueData TwentyNineElvenCue => WithId("fa004b4b36004426fbfbe2bf5fd73ac8");
    public static CueData ThirtyBeachBallCue => WithId("6325662dc8d984d14886a63c6c06681d");
    public static CueData ThirtyTwoMajesticCue => WithId("1b9db1052f7294c86bf20fd812d56135");
    public static CueData ThirtyFourPalladiumCue => WithId("11fce94edb49144f1a084b4887bb9487");
    public static CueData ThirtyFiveCobraCue => WithId("8411481e68bcb4674b44751c14280587");
    public static CueData ThirtySevenAristocratCue => WithId("5bf1391580e58493cadb882ca91669c3");
    public static CueData ThirtyEightPhantomCue => WithId("00b2bfa4173604cffbd5e86209f83655");
    public static CueData ThirtyNineWhiteglassCue => WithId("532ff6018e8884828aab3ac74fabb8d1");
    public static CueData FortyTigerCue => WithId("02241ee7ea98e4d52b48038343f86819");
    public static CueData FortyOneTestTubeCue => WithId("e0c66d5412bbf4e809bd8f6424869fff");
    public static CueData FortyTwoEagleCue => WithId("d7708cc90eb014911a189fd9cbab5589");
    public static CueData FortyThreeCompositeCue => WithId("54ea17ac320ba45e4a96877aca2b5312");

    /// <summary>
    /// Walks the cues from the weakest up and stops at the first match, so of two assets with the
    /// same id the later one stays hidden. The private assetId can be read because this is the same
    /// partial class. Before a loop, read a property once, as each read is a new search.
    /// </summary>
    private static CueData WithId(string id) => CuesData.Collection.Find(cue => cue.assetId == id);
}
