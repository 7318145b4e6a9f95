/*
 * Plays a whole game and checks lives: how time refills them, how infinite lives run out and what
 * the out-of-lives popup sells. The tests act on the LivesService singleton and read the outcome
 * from it or, through Counter, from the texts of the lives plate. Each test brings a PlayedGame to
 * the map before it touches either. One test runs two games in turn over the same progress folder,
 * which is deleted when the test ends.
 */
using Engine.Content;
using Game.Core.Clocks;
using Game.Economy;
using Game.Economy.Lives;
using Xunit;

namespace Game.Tests.Economy;

public sealed class LivesTests : IDisposable
{
    private readonly string progress = Directory.CreateTempSubdirectory("one-old-cue-lives-").FullName;

    private static LivesService Lives => LivesService.Instance;
    private static WalletProductVariable Coins => Library.Get<WalletProductVariable>("Coins");

    [Fact]
    public void TimeBringsLivesBackAndAClockSetBackTakesThem()
    {
        using PlayedGame game = PlayedGame.OnMap();
        (int From, double Intervals, int To)[] cases = [(1, 0.9, 1), (1, 5.67, 5), (0, 1.6, 2), (0, 2.4, 2), (2, -3, -1), (-495, -10, -500)];
        // From 1 life, 5.67 intervals stop at the maximum of 5. From 2, a clock three intervals
        // behind takes three, which gives -1, and from -495 the loss stops at -500. Parts of an
        // interval do not simply round down: 0.9 brings nothing, while 1.6 and 2.4 both bring two.
        foreach ((int from, double intervals, int to) in cases)
        {
            // The cases share one game, so each has to start from full lives for the subtraction
            // below to land on its own start value.
            Lives.RefillLives();
            Assert.Equal(Lives.MaxLives, Lives.LivesAmount);
            Lives.SubtractLives(Lives.MaxLives - from, allowBellowZero: true, forceResetTimer: true);
            DateTime since = Lives.CurrentUtcNow.AddSeconds(-intervals * Lives.RechargeIntervalSeconds);
            Library.Get<LivesServiceDataVariable>("LivesData").SetLastLifeChangeTime(new(since, ServerInformation.Online));
            game.Play(1.1);
            // The start value stands on both sides only so that a failure shows which case broke.
            Assert.Equal((from, to), (from, (int)Lives.LivesAmount));
        }
    }

    [Fact]
    public void TheWaitAndInfiniteLivesGoOnWhileTheGameIsClosed()
    {
        using (PlayedGame game = new(progress))
        {
            game.PlayToMap();
            Assert.Equal(("5", "Full"), Counter);
            Lives.SubtractLife();
            game.Play(5);
            Lives.SubtractLife(); // the wait that runs goes on
            game.Play(1.5);
            Assert.Equal("3", Counter.Lives);
            // 6.5 seconds after the first loss a wait of 20 minutes shows about 19:53. Had the
            // second loss restarted it, the plate would show about 19:58.
            Assert.Matches("^19:5[2-4]$", Counter.Time);

            Lives.AddInfiniteLives(30);
            Lives.AddInfiniteLives(60);
            Assert.True(Lives.SubtractLife());
            Assert.Equal(3, Lives.LivesAmount);
        }

        using PlayedGame later = new(progress);
        later.PlayToMap();
        // 25 minutes cover one 20-minute interval, so 3 lives become 4 even while infinite lives
        // run. The two grants add up to 90 minutes, which leaves about 65.
        later.Host.Advance(25 * 60);
        later.Play(2.5);
        Assert.NotNull(PlayedGame.Find("LivesPlate/Infinite"));
        Assert.Matches(@"^01:0[45]:\d\d$", PlayedGame.TextOf("LivesPlate/Note"));
        Assert.Equal(4, Lives.LivesAmount);
        later.Press("LivesPlate/Plus");
        later.PlayUntilUsable("LivesWalletPopup/Close");
        later.TakePicture("lives-infinite");

        later.Host.Advance(70 * 60);
        later.Play(2.5);
        Assert.Null(PlayedGame.Find("LivesPlate/Infinite"));
        Assert.Equal(("5", "Full"), Counter);
    }

    [Fact]
    public void WithoutLivesARefillOrSixHoursAreBoughtAndUsedAtOnce()
    {
        using PlayedGame game = PlayedGame.OnMap();
        Lives.SubtractLives(5, allowBellowZero: false, forceResetTimer: false);
        Assert.False(Lives.SubtractLife());
        game.PlayUntilUsable("OutOfLivesPopup/RefillButton");
        game.TakePicture("out-of-lives");

        long before = Coins.Value;
        game.Press("OutOfLivesPopup/RefillButton");
        game.Press("OutOfLivesPopup/RefillButton");
        game.Play(0.5);
        // The button was pressed twice, yet 120 coins are paid once and no refill stays in the
        // inventory.
        Assert.Equal((5, before - 120, 0), (Lives.LivesAmount, Coins.Value, Lives.RefillLivesConsumableImplementation.Count));
        Assert.Null(PlayedGame.Find("OutOfLivesPopup"));

        Lives.SubtractLives(5, allowBellowZero: false, forceResetTimer: false);
        Lives.TryOpenOutOfLivesPopup();
        game.PressWhenUsable("OutOfLivesPopup/EndlessButton");
        game.PressWhenUsable("StoreSheet/Buy");
        game.PlayUntil(static () => Lives.HasInfiniteLivesModifier && PlayedGame.Find("OutOfLivesPopup") == null);
        Assert.Matches("^0?[56]", Counter.Time);
    }

    public void Dispose() => Directory.Delete(progress, true);

    private static (string Lives, string Time) Counter => (PlayedGame.TextOf("LivesPlate/Amount"), PlayedGame.TextOf("LivesPlate/Note"));
}
