using Engine.Content;
using Engine.Interface;
using Engine.Objects;
using Game.Accounts.Prompts;
using Game.Economy;
using Game.Economy.Lives;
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
        Assert.Equal(["70", "", "", "", "30m"], BoxRewardService.Instance.GenerateCards(box).Select(static card => card.SubTitle + card.IconText));

        (long coins, long shots) = Owned();
        box.AddToThePlayer();
        box.AddToThePlayer();
        Assert.Equal((coins + 70, shots + 6), Owned());
        Assert.True(LivesService.Instance.HasInfiniteLivesModifier);

        static (long, long) Owned() => (Traveller.Coins, EconomyWrapper.GetProductAmountInWallet("cons:Shots"));
    }

    [Fact]
    public void WithoutWeightsABoxHoldsOnlyCoins()
    {
        using PlayedGame game = PlayedGame.OnMap(("configuration/Production/table_dailyBonusWeights.json", "[]"));
        RewardBoxData box = Library.Get<DailyBonusRewardHandler>("DailyBonusRewardHandler").GetReward();
        Assert.Equal("Coins", Assert.Single(BoxRewardService.Instance.GenerateCards(box)).Title);
    }

    [Fact]
    public void ACaseOfCuesOpensWhenThePinLandsAndOtherPopupsWaitForIt()
    {
        using Traveller player = new([.. Enumerable.Repeat(1, 7)]);
        Assert.NotNull(PlayedGame.Find("MidCityBox-level 9"));
        Assert.Null(PlayedGame.Find("MidCityBox-level 4")); // passed

        player.Win();
        player.Game.PlayUntil(static () => PlayedGame.Find("Boxes") != null && PlayedGame.Find("Cover") == null);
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
        Assert.Null(PlayedGame.Find("OpenBoxScreen"));

        void GoToATableAndBack()
        {
            _ = new PlayedMatch(player.Game, null);
            Library.Get<Command>("GoToMap").Execute();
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
            boxes.Add(PlayedGame.Find("OpenBoxScreen/Shut").GetComponent<Image>().Sprite.Name);
            player.Tap(0.4);
        }
        Assert.Equal(["box-parcel", "box-trunk"], boxes.Order());
        player.Press("StreakScreen/Main");
        player.Game.PlayUntil(static () => StateIdentifiers.MainMenuState.IsFocused);
    }
}
