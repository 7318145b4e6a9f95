/*
 * Plays the daily box from the outside: a Traveller runs a whole game in a folder of its own, and
 * the tests press buttons, read labels and let game time pass. The Traveller's first session
 * always has the bonus switched on; later ones follow GetsPost, which the object initialiser sets
 * after that first session has begun. So ComeBack must be called before GetsPost counts. The tests
 * then look at the map button, the box and the row of days, which have to agree with each other.
 */
using System.Globalization;
using Engine.Content;
using Engine.Drawing;
using Engine.Interface;
using Engine.Scenes;
using Game.Configuration;
using Game.Configuration.Tables;
using Game.Core.Clocks;
using Game.Progression.DailyBonus;
using Game.States;
using Game.Variables;
using Services.NetworkTime;
using Services.StandIns;
using Xunit;

namespace Game.Tests.Progression;

public sealed class DailyBonusTests
{
    private static DailyBonusOperation Bonus => Library.Get<DailyBonusOperation>("DailyBonus");

    [Fact]
    public void FromTheSecondSessionABoxComesEachDayAndTheDaysAreCounted()
    {
        using Traveller player = new(1, 1) { GetsPost = true };
        // The switch is already on in this session, so what holds the box back is that it is the
        // first one.
        Assert.False(Bonus.IsDailyBonusAvailable());
        Assert.Null(PlayedGame.Find("DailyBonusButton/Button"));

        player.ComeBack();
        Collect("box-parcel", []);
        TimeSpan left = TimeSpan.Parse(PlayedGame.TextOf("DailyBonusButton/Timer"), CultureInfo.InvariantCulture);
        DateTime now = TimeService.Instance.GetCurrentTime().UtcNow;
        // The timer runs to midnight UTC, so at 18:00 it shows six hours. The label and the clock
        // are read one after the other, hence the tolerance.
        Assert.Equal((now.Date.AddDays(1) - now).TotalSeconds, left.TotalSeconds, 2.0);

        player.Press("DailyBonusButton/Button"); // nothing but the days
        Assert.True(StateIdentifiers.ConsecutiveRewardState.IsOpen && !Bonus.IsShowingDailyBonus);
        player.Press("StreakScreen/Main", 0.6);

        // The two extra seconds carry the clock past midnight even if the label was slightly
        // behind.
        Wait(left + TimeSpan.FromSeconds(2));
        Collect("box-big", ["Day 1"]);
        // With ten days counted, the next day's box makes today the eleventh, and the row shows
        // just the three days before it.
        Library.Get<IntVariable>("DailyBonusStreak").Value = 10;
        Wait(TimeSpan.FromDays(1));
        Collect("box-parcel", ["Day 8", "Day 9", "Day 10"]);
        // A whole day is missed here, so the count starts again and no earlier day is shown.
        Wait(TimeSpan.FromDays(2));
        Collect("box-parcel", []);

        void Wait(TimeSpan time)
        {
            // The whole wait is one long frame; the frames after it let the button notice the new
            // day.
            player.Game.Frame(time.TotalSeconds);
            player.Game.PlayUntilShown("DailyBonusButton/Ready");
            player.Press("DailyBonusButton/Button");
        }

        void Collect(string box, string[] earlierDays)
        {
            string coins = PlayedGame.TextOf("MainMenu/Coins/Amount");
            player.OpenBox();
            Assert.Equal(coins, PlayedGame.TextOf("MainMenu/Coins/Amount")); // the counter gives nothing away
            Assert.Equal(box, PlayedGame.Find("OpenBoxScreen/Shut").GetComponent<Image>().Sprite.Name);
            player.Tap(2);
            List<Label> days = PlayedGame.Find("StreakScreen/Row").GetComponentsInChildren<Label>();
            Assert.Equal([.. earlierDays, "Today", "Tomorrow"], days.Select(static day => day.Text));
            Assert.Equal(Screen.Width / 2, PlayedGame.PlaceOf(PlayedGame.Find("StreakScreen/Today")).X, 1f);
            player.Press("StreakScreen/Main");
            // The wallet is compared with the counter once the menu has focus again, as the
            // counter was held back while the box was open.
            player.Game.PlayUntil(static () => StateIdentifiers.MainMenuState.IsFocused);
            player.Game.Play(0.1);
            Assert.Equal($"{Traveller.Coins:N0}", PlayedGame.TextOf("MainMenu/Coins/Amount"));
        }
    }

    /// <summary>A time server may be slow, the player's group come late, and a release switch the boxes on.</summary>
    [Theory]
    [InlineData("Gameplay")]
    [InlineData("Loading")]
    public void ABoxThatIsFoundDueElsewhereComesOnTheMap(string scene)
    {
        using Traveller player = new(1, 1);
        // GetsPost is left unset, so this session starts with the bonus off and the table is
        // changed while another scene is up.
        player.ComeBack();
        SceneManager.Load(scene);
        player.Game.Frame();
        ConfigurationService.ReplaceValueInTable(typeof(DailyBonusSettings), "default", "enabled", true);
        player.Game.PlayUntil(static () => Bonus.IsShowingDailyBonus);
        Assert.False(StateIdentifiers.SagaMapState.IsOpen);

        // From Loading nothing is done here: the box has to appear without help.
        if (scene == "Gameplay") SceneManager.Load("Map");
        player.OpenBox();
        player.Tap(2);
        player.Press("StreakScreen/Main");
        player.Game.PlayUntilShown("DailyBonusButton/Timer");
    }

    [Fact]
    public void WithoutAReliableTimeTheButtonTellsWhyNoBoxComesUntilTheNetworkDoes()
    {
        using Traveller player = new(1, 1) { GetsPost = true };
        // ComeBack returns when the time service has stopped asking, so the button already knows
        // that there is no reliable time.
        player.ComeBack(offline: true);
        Assert.NotNull(PlayedGame.Find("DailyBonusButton/Offline"));
        player.Press("DailyBonusButton/Button");
        Assert.True(StateIdentifiers.DailyBonusReminderPopupState.IsFocused);
        // The network returns within the same session; the button must become ready without a
        // restart.
        Library.Get<TimeStandIn>("Time").Condition = Condition.Working;
        player.Game.PlayUntilShown("DailyBonusButton/Ready"); // as promised there
    }
}
