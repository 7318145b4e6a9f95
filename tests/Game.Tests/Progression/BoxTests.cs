/*
 * Checks what reward boxes hold, how their cards are shown and when a box may open on the map. The
 * first three tests build or request a box directly. The others let a Traveller with a given row
 * of won levels reach the map, where boxes share one queue with popups and must neither be lost
 * nor paid twice. Tests on the map wait for a state or object before they act, since opening a box
 * takes several steps of animation.
 */
using Engine.Content;
using Engine.Interface;
using Engine.Objects;
using Game.Accounts.Prompts;
using Game.Economy;
using Game.Economy.Lives;
using Game.Map.Rewards;
using Game.Progression.Boxes;
using Game.Progression.DailyBonus;
using Game.States;
using Game.Tests.Map;
using Game.Tests.Matches;
using Game.UI.Popups;
using Game.Variables.Commands;
using Xunit;

namespace Game.Tests.Progression;

public sealed class BoxTests
{
    [Fact]
    public void EachThingInABoxHasACardAndIsCredited()
    {
        using PlayedGame game = PlayedGame.OnMap();
        game.ExpectErrors("Missing Wallet for product ID life");
        RewardBoxData box = new(BoxRewardType.Random, TransactionsContextKeys.DAILY_BONUS) { Coins = 70 };
        box.AddConsumables("cons:Shots", "life", "cons:InfiniteLives", "cons:Shots");
        // Coins come first, then one card for each consumable, with the repeated one kept: 1 + 4 =
        // 5 cards.
        Assert.Equal(["70", "", "", "", "30m"], BoxRewardService.Instance.GenerateCards(box).Select(static card => card.SubTitle + card.IconText));

        (long coins, long shots) = Owned();
        box.AddToThePlayer();
        // The second call must change nothing: coins grow by 70 once, and the two entries of
        // cons:Shots bring 3 each, 6 together.
        box.AddToThePlayer();
        Assert.Equal((coins + 70, shots + 6), Owned());
        Assert.True(LivesService.Instance.HasInfiniteLivesModifier);

        static (long, long) Owned() => (Traveller.Coins, EconomyWrapper.GetProductAmountInWallet("cons:Shots"));
    }

    [Fact]
    public void ACardCountsWhatItHoldsAndTellsOfACueThatIsGone()
    {
        using PlayedGame game = PlayedGame.OnMap();
        BoxCard[] cards = [new("Tea") { Count = 1, SubTitle = "5" }, new("Shots") { Count = 12 }, new("Lost") { CueIdentifier = "cue:lost" }];
        OpenBoxAnimationSettings box = new(new BoxVisual(), cards, "Yours", "All of it");
        // Compared with the end of a logged line character by character, so spelling and spaces
        // must stay just as the game writes them.
        const string Told = "Ribbon Tittle Yours\nRibbon Subtittle All of it\nBox Sprite \nCards Tea - 5 Count:1 -> ,Shots -  Count:12 -> ,Lost -  Count:0 -> ";

        OpenBoxAnimation.Queue(Templates.Get("OpenBoxScreen").GetComponent<OpenBoxAnimation>(), box);
        Popup.Open(Templates.Get("FadeOverlay").GetComponent<Popup>());
        game.Play(2);
        game.Press("OpenBoxScreen");
        game.Play(3);
        // Of the counts 1, 12 and 0 just the 12 may be visible, so exactly one active label is
        // expected.
        Assert.Equal("12", Assert.Single(Loaded.All<Label>(), static label => label.SceneObject.IsActiveInHierarchy && PlayedGame.Fits(label.SceneObject, "HowMany/Count")).Text);
        Assert.Contains(game.Log, static line => line.EndsWith(Told));
        game.ExpectErrors("Could not find CueData for identifier: cue:lost");
        Assert.Single(game.Errors);
    }

    [Fact]
    public void WithoutWeightsABoxHoldsOnlyCoins()
    {
        using PlayedGame game = PlayedGame.OnMap(("configuration/Production/table_dailyBonusWeights.json", "[]"));
        // An empty weights table leaves no consumable to draw, and the box must still come out
        // with its coins.
        RewardBoxData box = Library.Get<DailyBonusRewardHandler>("DailyBonusRewardHandler").GetReward();
        Assert.Equal("Coins", Assert.Single(BoxRewardService.Instance.GenerateCards(box)).Title);
    }

    [Fact]
    public void ACaseOfCuesOpensWhenThePinLandsAndOtherPopupsWaitForIt()
    {
        using Traveller player = new([.. Enumerable.Repeat(1, 7)]);
        Assert.NotNull(PlayedGame.Find("MidCityBox-level 9"));
        Assert.Null(PlayedGame.Find("MidCityBox-level 4")); // passed
        // The argument counts from zero while LevelNumber counts from one, so 8 finds the box of
        // level 9, and 3 asks for level 4, which is already passed.
        Assert.True(Loaded.First<MidCityRewardManager>().TryGetMidCityRewardBoxDataFromLevel(8, out MidCityRewardBoxData waiting));
        Assert.Equal((9, "cueReward"), (waiting.LevelNumber, waiting.BoxName));
        Assert.False(Loaded.First<MidCityRewardManager>().TryGetMidCityRewardBoxDataFromLevel(3, out _));
        player.Game.ExpectErrors("Tried to get mid city reward data of level 3, which doesn't contains any reward.");

        player.Win();
        player.Game.PlayUntil(static () => PlayedGame.Find("Boxes") != null && PlayedGame.Find("Cover") == null);
        // Asks for another popup while the box is due. It must stay back until the box is done,
        // and then take the focus, as the last line checks.
        Loaded.First<SuggestFacebookLogin>().ShowConnectWithFacebookPopup();
        player.OpenBox();
        player.Game.TakePicture("box-opening");
        Assert.Null(PlayedGame.Find("LevelInfoPopup"));
        player.Tap(1);
        Assert.Equal("GrandmothersRule", Traveller.Player.CueIdentifier.Value);
        Assert.True(EconomyWrapper.HasProduct("cue:modern"));
        Assert.Null(PlayedGame.Find("MidCityBox-level 9"));
        Assert.True(StateIdentifiers.FacebookUpgradeState.IsFocused);
    }

    [Fact]
    public void ABoxThatStillWaitedWhenTheMapWentComesOnceAndPays()
    {
        using Traveller player = new([.. Enumerable.Repeat(1, 8)]);
        Lifetime visit = new();
        // Opens a popup whenever the map is entered, which keeps the box waiting in the queue
        // during the first visit. Ending the lifetime stops this before the second.
        StateIdentifiers.MainMenuState.Subscribe(visit, StateEventType.OnEnter, Templates.Get("InfoPopup").GetComponent<Popup>().Open);
        GoToATableAndBack();
        player.Game.PlayUntilFree();
        Assert.True(Library.Get<StateIdentifier>("FadeOverlayPopupState").IsQueued);
        visit.End();

        GoToATableAndBack();
        player.OpenBox();
        player.Tap(1);
        Assert.True(EconomyWrapper.HasProduct("cue:modern"));
        player.Game.PlayUntil(static () => StateIdentifiers.MainMenuState.IsFocused);
        player.Game.Play(1);
        // After a visit on which the box stayed queued, it must not come a second time.
        Assert.Null(PlayedGame.Find("OpenBoxScreen"));

        void GoToATableAndBack()
        {
            _ = new PlayedMatch(player.Game, null);
            Library.Get<Command>("GoToMap").Execute();
            // Asks for IsOpen and not IsFocused, because the popup of the first visit may lie on
            // top of the map.
            player.Game.PlayUntil(static () => StateIdentifiers.MainMenuState.IsOpen);
        }
    }

    [Fact]
    public void TwoBoxesAtOnceTakeTurns()
    {
        using Traveller player = new(1, 1, 1) { GetsPost = true };
        player.ComeBack();
        List<string> boxes = [];
        for (int i = 0; i < 2; i++)
        {
            player.OpenBox();
            // Read before the tap, while the box is still shut.
            boxes.Add(PlayedGame.Find("OpenBoxScreen/Shut").GetComponent<Image>().Sprite.Name);
            player.Tap(0.4);
        }
        // Sorted first, so either box may come first as long as both come.
        Assert.Equal(["box-parcel", "box-trunk"], boxes.Order());
        player.Press("StreakScreen/Main");
        player.Game.PlayUntil(static () => StateIdentifiers.MainMenuState.IsFocused);
    }
}
