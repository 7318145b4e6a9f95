/*
 * Ends the game in different ways, starts it again on the same folder and checks what has
 * survived. Start and Earn build a saved state, the tests then copy, damage, lock or block the
 * save files, and a second PlayedGame reads what is left. Two games on one folder must not
 * overlap, so the first is disposed before the next begins. Player and the other services are
 * looked up anew after each start, as they belong to the game that runs.
 */
using Engine.Content;
using Engine.Interface;
using Game.Configuration.Tables;
using Game.Economy.Lives;
using Game.Levels;
using Game.Localization;
using Game.Matches;
using Game.Matches.Rules.Rewards;
using Game.Persistence;
using Game.Players;
using Game.Progression.Crowns;
using Game.Tests.Matches;
using Game.Variables;
using Xunit;

namespace Game.Tests;

/// <summary>What players rely on from one start of the game to the next.</summary>
public sealed class ProgressTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance for each test case, so each case has a folder of its own, which
    /// Dispose deletes.
    /// </summary>
    private readonly string folder = Directory.CreateTempSubdirectory("one-old-cue-progress-").FullName;

    private static PlayerData Player => Library.Get<PlayerData>("PlayerData");
    /// <summary>
    /// Builds a new dictionary at each use, so no two games share one.
    /// </summary>
    private static Dictionary<string, string> WithoutCloud => new() { ["Backend.condition"] = "offline" };

    [Fact]
    public void WhatWasWonIsThereAgainThoughTheProgramWasKilled()
    {
        string progress = Path.Combine(folder, "progress"), whenKilled = Path.Combine(folder, "when-killed");
        int stars;
        (long Coins, long Helpers) owned;
        using (PlayedMatch match = new(Start(progress), "FirstLight"))
        {
            match.Game.Press("AimBoost");
            foreach (string ball in new[] { "Ball1", "Ball2", "Ball3" }) match.Pot(PlayedMatch.Ball(ball));
            stars = Player.ToursData.GetStars("World1Tour1", 0);
            Player.CueIdentifier.Value = "Another";
            Library.Get<StringVariable>("CurrentLanguage").Value = "es";
            Player.Save();
            // Credited after Save and not followed by another, so the coins reach the copy below
            // only if the game writes them of its own accord.
            Player.Wallet.Coins.Credit(123, null);
            // Real time, not game time: no frame is played while the writing gets its chance.
            Thread.Sleep(2000);
            Workers.AwaitAll(); // the disk may be slow
            owned = (Player.Wallet.Coins.Value, Player.Wallet.AimBoost.Value);
            // The starting wallet holds 200 coins and 3 aim boosts; 200 + 123 = 323, and one boost
            // was used in the match.
            Assert.Equal((323, 2), owned);
            Folders.Copy(progress, whenKilled); // all that a program that ends now leaves behind
        }
        // The copy shows what was on the disk while the game still ran, the other folder what was
        // there after it closed. Both must give the same.
        foreach (string left in new[] { whenKilled, progress })
        {
            using PlayedGame next = Start(left);
            // The number of stars depends on how the pots went, so the range is checked here and
            // the exact number against the saved one.
            Assert.InRange(stars, 1, 3);
            Assert.Equal((stars, 1, "Another", "es"),
                (Player.ToursData.GetStars("World1Tour1", 0), Player.MaximumUnlockedLevel.Value, Player.CueIdentifier.Value,
                    LocalizationService.CurrentLanguage));
            Assert.Equal(owned, (Player.Wallet.Coins.Value, Player.Wallet.AimBoost.Value));
            Assert.Equal(owned.Coins.ToString(), PlayedGame.Find("Coins/Amount").GetComponent<Label>().Text);
            Assert.Empty(next.Errors);
        }
    }

    /// <summary>The last pot wins a shot. The game is killed while that flies, killed while the turns left are counted, or closed then.</summary>
    [Fact]
    public void AllOfAWinCountsThoughTheGameEndsBeforeItIsTold()
    {
        string progress = Path.Combine(folder, "progress"), inFlight = Path.Combine(folder, "in-flight"), inCount = Path.Combine(folder, "in-count");
        // The edited table lets crowns count from level 0, so that the win at level 6 earns one.
        // The later starts run without this table.
        using (PlayedGame game = new(progress, WithoutCloud,
            ("configuration/Production/table_crownsSettings.json", """[{ "key": "minimumLevel", "levelNumber": 0 }]""")))
        {
            game.PlayToMap();
            Player.MaximumUnlockedLevel.Value = 6;
            PlayedMatch match = new(game, "LateGuests");
            foreach (string ball in new[] { "Ball1", "Ball2", "Ball3", "Ball4" }) match.Pot(PlayedMatch.Ball(ball));
            ((PocketRewardsRuleOn)PlayedMatch.Match.Ruleset.PocketRewardsRule).DebugSelectAward(PocketRewardsRuleOn.EXTRA_SHOT_AWARD_ID);
            // Begins the pot without waiting for its end, so the two copies can be taken while the
            // win is still being shown. The ball goes to the selected pocket, as the award depends
            // on it.
            PlayedMatch.BeginPot(PlayedMatch.Ball("Ball5"), GameplayService.Instance.TargetPocket.SelectedPocket);
            game.PlayUntil(static () => PlayedMatch.Shared.PocketRewardAnimationRunning.Value);
            Copy(inFlight);
            game.PlayUntilShown("FlyingTurn");
            Copy(inCount);
        }
        // Closed during the count, killed during the count and killed during the flight must all
        // lead to the same level, stars, score, lives and crown.
        foreach (string left in new[] { progress, inCount, inFlight })
        {
            using PlayedGame next = Start(left);
            Library.Get<HighscoreDataVariable>("Highscores").TryGetScoreForLevel(6, out int score);
            Assert.Equal((7, 3, 5000, 5, 1), (Player.MaximumUnlockedLevel.Value, Player.ToursData.GetStars("World1Tour1", 6), score,
                LivesService.Instance.LivesAmount, CrownsService.Instance.TotalEarnedCrowns));
        }

        void Copy(string to)
        {
            // Copies the folder only once the pending data is known to be written.
            Assert.True(PersistenceService.WriteNow());
            Folders.Copy(progress, to);
        }
    }

    /// <summary>
    /// Damage costs what its own domain holds: without the first file the level falls to 0 while
    /// the coins stay at 200 + 7, and without the wallet the coins return to the starting 200 while
    /// level 2 stays.
    /// </summary>
    [Theory]
    [InlineData("Corvane_Caromia", 0, 207)]
    [InlineData("Wallet", 2, 200)]
    public void ADamagedFileIsToldAndCostsNothingElse(string domain, int level, long coins)
    {
        using (Start(folder)) Earn(level: 2);
        string save = Assert.Single(Directory.GetFiles(Path.Combine(folder, "cv1", domain)));
        byte[] bytes = File.ReadAllBytes(save);
        // Flips a single bit in the middle and leaves the length as it was.
        bytes[bytes.Length / 2] ^= 4;
        File.WriteAllBytes(save, bytes);
        using (PlayedGame damaged = new(folder, WithoutCloud))
        {
            damaged.ExpectErrors("is damaged");
            Dismiss(damaged, "SaveDamagedPopup");
            damaged.PlayToMap();
            Assert.Equal((level, coins), (Player.MaximumUnlockedLevel.Value, Player.Wallet.Coins.Value));
            // The damaged file is kept under another name and not overwritten.
            Assert.Single(Directory.GetFiles(Path.GetDirectoryName(save), "*.old"));
            // Saving must work again after the damage; the next start has to find level 5 and
            // seven more coins.
            Earn(level: 5);
        }
        using PlayedGame next = Start(folder);
        Assert.Equal((5, coins + 7), (Player.MaximumUnlockedLevel.Value, Player.Wallet.Coins.Value));
    }

    /// <param name="won">What is in the wallet by then.</param>
    [Theory]
    [InlineData(0)]
    [InlineData(7)]
    public void AStartingWalletThatFailedComesWithTheNextStart(int won)
    {
        // Without product costs the starting wallet is not filled, so the player begins with
        // nothing.
        using (PlayedGame withoutPrices = new(folder, WithoutCloud, ("configuration/Production/table_ecl.product_costs.json", "[]")))
        {
            withoutPrices.ExpectErrors("");
            withoutPrices.PlayToMap();
            Assert.Equal(0, Player.Wallet.Coins.Value);
            if (won > 0) Player.Wallet.Coins.Credit(won, null);
        }
        // The first start makes up for the missing wallet; the second proves that it is not given
        // twice. With 7 coins won, both must show 207.
        for (int start = 0; start < 2; start++)
        {
            using PlayedGame next = Start(folder);
            Assert.Equal((200 + won, 3, 1), (Player.Wallet.Coins.Value, Player.Wallet.AimBoost.Value, Player.GetNumClaimedCues()));
        }
    }

    [Fact]
    public void AWalletThatIsWellFormedButNoWalletIsDamagedToo()
    {
        using (Start(folder))
        {
            string key = Assert.Single(PersistenceService.Implementation.GetDomainKeys("Wallet", PersistenceScope.User, "@"));
            // Puts a plain number where the wallet belongs. The file itself stays intact, so the
            // fault shows only when its content is read as a wallet.
            PersistenceService.Set(key, 7, "Wallet", PersistenceScope.User, "@");
        }
        using PlayedGame game = new(folder, WithoutCloud);
        game.ExpectErrors("is damaged", "cannot be read");
        Dismiss(game, "SaveDamagedPopup");
    }

    [Fact]
    public void TheStartWaitsForASaveThatAnotherProgramHolds()
    {
        using (Start(folder)) Earn(level: 2);
        // FileShare.None keeps the game from opening the file until the holder is disposed. That
        // must come before the popup is dismissed, because the game then tries to read again.
        FileStream holder = new(Assert.Single(Directory.GetFiles(Path.Combine(folder, "cv1", "Wallet"))), FileMode.Open, FileAccess.Read, FileShare.None);
        using PlayedGame game = new(folder, WithoutCloud);
        game.ExpectErrors("cannot be read");
        game.PlayUntilShown("SaveUnreadablePopup");
        game.Play(0.1);
        Assert.Equal("All right", PlayedGame.TextOf("SaveUnreadablePopup/Main")); // no language is loaded yet
        holder.Dispose();
        Dismiss(game, "SaveUnreadablePopup");
        game.PlayToMap();
        Assert.Equal((2, 207), (Player.MaximumUnlockedLevel.Value, Player.Wallet.Coins.Value));
    }

    [Fact]
    public void ADiskThatTakesNothingIsToldOnTheMap()
    {
        // A directory already has the name under which the wallet would be saved, so no file can
        // be written there.
        Directory.CreateDirectory(Path.Combine(folder, "cv1", "Wallet", "u@s"));
        using PlayedGame game = new(folder, WithoutCloud);
        game.ExpectErrors("Could not save");
        Dismiss(game, "SaveUnwritablePopup");
    }

    [Fact]
    public void AnEditedTableCountsFromTheNextStart()
    {
        using PlayedGame game = PlayedGame.OnMap(
            ("configuration/Production/table_livesToPlay.json", """[ { "key": "default", "maxLives": 7, "rechargeIntervalSeconds": 60 } ]"""));
        // Seven comes from the edited table, which the game reads as it starts.
        Assert.Equal(7, Library.Get<LivesToPlayEntityObserver>("LivesToPlay").Entity.MaxLives);
    }

    /// <summary>
    /// Deletes recursively, after the games of the test have let go of their files.
    /// </summary>
    public void Dispose() => Directory.Delete(folder, true);

    /// <summary>
    /// Adds 7 coins at each call but sets the level outright, so that a test can tell from the sums
    /// how many calls were kept.
    /// </summary>
    private static void Earn(int level)
    {
        Player.MaximumUnlockedLevel.Value = level;
        Player.Wallet.Coins.Credit(7, null);
        Player.Save();
    }

    private static void Dismiss(PlayedGame game, string popup)
    {
        // A popup can be found before it accepts a press, so this waits until it is interactable.
        game.PlayUntil(() => PlayedGame.Find(popup) is { } shown && shown.GetComponent<CanvasGroup>().Interactable);
        game.Press($"{popup}/Main");
    }

    /// <summary>
    /// Brings the game as far as the map, so it does not suit starts that a popup holds up. The
    /// caller disposes of the game.
    /// </summary>
    private static PlayedGame Start(string progress)
    {
        PlayedGame game = new(progress, WithoutCloud);
        game.PlayToMap();
        return game;
    }
}
