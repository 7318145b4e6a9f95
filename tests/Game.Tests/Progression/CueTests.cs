/*
 * Checks the cue collection from its data to the picture on the table. The tests compare the list
 * of cues with their names, sprites and ways to earn them, choose a cue on its screen and follow
 * it into a match, and show what happens when the content lacks a reference. Pictures load
 * asynchronously, so frames must be played before a sprite is read.
 */
using Engine.Content;
using Engine.Drawing;
using Engine.Interface;
using Engine.Objects;
using Game.Cues;
using Game.Economy;
using Game.Levels;
using Game.Progression.CueCollection;
using Game.Progression.StarRoad;
using Game.Tests.Matches;
using Xunit;

namespace Game.Tests.Progression;

public sealed class CueTests
{
    [Fact]
    public void EveryCueCanBeEarnedAndHasItsOwnNameAndPicture()
    {
        using PlayedGame game = PlayedGame.OnMap();
        IReadOnlyList<CueData> cues = CuesService.CuesData;
        Assert.Equal(29, cues.Count);
        // The list must hold the same cues in the same order as the static properties of CueData,
        // so a new cue has to be added to both, and to the count above.
        Assert.Equal(cues, typeof(CueData).GetProperties().Where(static named => named.GetMethod.IsStatic).Select(static named => named.GetValue(null)));

        Dictionary<CueData, Sprite> pictures = [];
        foreach (CueData cue in cues)
            cue.LoadSpriteAsync(sprite => pictures[cue] = sprite);
        // The callbacks fill the dictionary as pictures arrive; comparing them earlier would miss
        // some.
        game.PlayUntil(() => pictures.Count == cues.Count);
        Assert.Distinct(pictures.Values);
        Assert.All(cues, static cue => Assert.True(CueFrameScrollAdapter.IsCueAvailable(cue) && cue.LocalizedName != cue.CueName, cue.Name));

        // Asking for the highest possible number yields the last level, counted from zero, hence
        // the added one. With three stars a level, ten levels would allow 30, and the last prize
        // may not ask for more than that.
        int levels = WorldLayoutService.Instance.WorldLayoutData.GetLevel(int.MaxValue).LevelNumber + 1;
        Assert.InRange(StarRoadSystem.Instance.Prizes[^1].MinStarsToUnlock, 1, 3 * levels);
    }

    [Fact]
    public void TheChosenCueComesToTheTableAndReachesFurther()
    {
        using Traveller player = new(1);
        CuesService.TryGetCueInUse(out CueData old);
        // Kept as a number now, to be compared with the new cue's after the restart.
        float oldReach = old.CalculatedAccuracy;
        EconomyWrapper.AwardBundle("cue_classic", TransactionsContextKeys.SHOP);
        player.Press("CuesButton");
        Assert.Equal("At level 9", PlayedGame.TextOf("CuesScreen/ByLevel/How"));
        player.Press("CuesScreen/Use");
        player.Game.TakePicture("cues");
        // The mark for the cue in use sits inside its row, so the name is looked up from the
        // mark's parent.
        Assert.Equal("Ferryman's Friend", PlayedGame.Find("CuesScreen/InUse").Transform.Parent.Find("CueName").GetComponent<Label>().Text);

        player.ComeBackAfterCrash();
        _ = new PlayedMatch(player.Game, null);
        player.Game.Play(0.1);
        Assert.Equal("cues/ferryman", PlayedGame.Find("Cue/Stick/Picture").GetComponent<SpriteRenderer>().Sprite.Name);
        Assert.True(PlayedMatch.Shared.CurrentCueData.Value.CalculatedAccuracy > oldReach);
    }

    [Fact]
    public void ContentThatForgetsTheCueInUseIsToldSo()
    {
        // Cuts the reference out of the real content. The text must match to the letter, or the
        // content stays whole and the expected error never comes.
        string cues = File.ReadAllText(Path.Combine(PlayedGame.Repository, "content/assets/rewards/cues.json"));
        using PlayedGame game = PlayedGame.OnMap(("assets/rewards/cues.json", cues.Replace(", \"currentCueData\": \"@CurrentCueData\"", "")));
        game.ExpectErrors("currentCueData");
        Assert.False(CuesService.TryGetCueInUse(out _));
        Assert.Equal("currentCueData is not properly defined", game.Errors.Last());
    }

    [Fact]
    public void ALatePictureDoesNotLandOnARowThatShowsAnotherCue()
    {
        using PlayedGame game = PlayedGame.OnMap();
        CuePicture picture = EngineObject.Instantiate(Templates.Get("CueRow")).GetComponentInChildren<CuePicture>();
        picture.Show(CueData.TwoClassicCue);
        game.Play(0.1);
        // Both calls come without a frame between them, so the picture of the cue shown in passing
        // may arrive after the row has moved on. The row must still end with the ferryman.
        picture.Show(CueData.FortyTigerCue);
        picture.Show(CueData.TwoClassicCue);
        game.Play(0.1);
        Assert.Equal("cues/ferryman", picture.GetComponent<Image>().Sprite.Name);
    }
}
