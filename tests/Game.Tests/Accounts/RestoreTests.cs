/*
 * Checks what happens when the cloud's save replaces the phone's: the game must load anew and show
 * only the progress of the save that won. Each test first drives the two apart, either by deleting
 * a folder of the phone's installation or by rewriting the backend's SQLite table, and then syncs
 * wherever the player happens to be. StartBeforeAnotherDevicePlaysOn has to run before
 * PlayOnAbroad, which reads the table that it creates. The usual end is AssertTheMapIsTheClouds,
 * which waits for the loading state and compares the level on the map with Furthest.
 */
using Engine.Animation;
using Engine.Content;
using Engine.Drawing;
using Engine.Hosting;
using Game.App.Loading;
using Game.Matches;
using Game.Progression.DailyBonus;
using Game.States;
using Game.Tests.Map;
using Game.Variables;
using Microsoft.Data.Sqlite;
using Xunit;

namespace Game.Tests.Accounts;

/// <summary>When another save takes the place of the device's, nothing of the former is shown, played or paid any more.</summary>
public sealed class RestoreTests : Installations
{
    /// <summary>
    /// The level that the cloud's save has reached. Tests that give the phone a level of its own
    /// stay below it (at most Furthest - 1 = 4), so finding 5 on the map proves which save was
    /// loaded.
    /// </summary>
    private const int Furthest = 5;
    /// <summary>The level, counted from 1, on which it stands.</summary>
    private const int BoxOnTheRoad = 4;

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AWinOfTheDiscardedSaveIsNotReplayed(bool isBooked)
    {
        StartWithAnotherSaveInTheCloud();
        EnterFirstLevel();
        // One case wins the match through its own method, the other only sets the state that comes
        // before a win, so the save is discarded once after and once before the win is complete.
        if (isBooked) GameplayService.Instance.CurrentMatch.WinMatch();
        else MatchVariables.Instance.CurrentMatchState.Value = MatchState.PrepareWin;
        Sync();
        Press("SyncPopup/Cloud/Use");
        Press("SyncConfirmationPopup/Main");
        StateIdentifier last = StateMachine.Instance.FocusedState;
        Game.Frame();
        Assert.True(FadeCanvas.IsScreenLeaving);
        // The back key is pressed while the screen is already fading. It must not move the focus,
        // or a state of the discarded game would open during the restart.
        Game.PressKey(Key.Escape);
        Assert.Equal(last, StateMachine.Instance.FocusedState);
        Game.PlayUntil(static () => GameplayService.Instance.CurrentMatch == null, 1);
        AssertTheMapIsTheClouds();
    }

    [Fact]
    public void ALongAbsenceWhileTheMapFadesStartsTheChosenSaveOnce()
    {
        StartWithAnotherSaveInTheCloud();
        Sync();
        Press("SyncPopup/Cloud/Use");
        Press("SyncConfirmationPopup/Main");
        // The absence begins right after the choice, when the restart is already under way. The
        // shared check then waits for one loading, and its last lines would find the screen
        // covered if another followed at once.
        Game.StayAway(1801);
        AssertTheMapIsTheClouds();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ARestoreThatNobodyAskedForInterruptsNothingAndStartsAnewToo(bool isInMatch)
    {
        StartBeforeAnotherDevicePlaysOn();
        Game.PressLevel(1);
        Game.PlayUntilShown("LevelInfoPopup");
        if (isInMatch)
        {
            Press("LevelInfoPopup/Main");
            Game.PlayToTurn();
        }
        // The phone's own state goes up first and is then overwritten in the cloud, so it is the
        // second sync below that meets the foreign save.
        Sync();
        PlayOnAbroad();
        StateIdentifier busyWith = StateMachine.Instance.FocusedState;
        Sync();
        Game.Play(2);
        Assert.Equal(busyWith, StateMachine.Instance.FocusedState);
        // In a match, keeping the focus is all that is asked. With only the card open, closing it
        // must let the waiting restore go ahead.
        if (isInMatch) return;
        Press("LevelInfoPopup/Close");
        AssertTheMapIsTheClouds();
    }

    [Fact]
    public void ABoxThatIsStillShutKeepsNoRestoreWaiting()
    {
        StartBeforeAnotherDevicePlaysOn();
        Library.Get<IntVariable>("SessionCount").Value = 2;
        Library.Get<DailyBonusOperation>("DailyBonus").ShowDailyBonusOverlay();
        Game.PlayUntil(static () => StateIdentifiers.OpenBoxState.IsFocused);
        // The box is never tapped here, so no card is owed and the restore may start at once; the
        // next test taps first and gets the opposite order.
        PlayOnAbroad();
        Sync();
        AssertTheMapIsTheClouds();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ABoxThatShowsItsCardsPaysThemFirst(bool hasSomethingOfItsOwn)
    {
        // The parameter counts levels from 0 and the constant from 1, hence 4 - 1 = 3.
        StartBeforeAnotherDevicePlaysOn(level: BoxOnTheRoad - 1);
        Start("phone");
        Game.PlayUntil(static () => PlayedGame.Find("OpenBoxScreen") is { } screen && screen.GetComponent<Animator>().IsIn("Idle"));
        Game.Press("OpenBoxScreen/Tap");
        Game.Play(1.1);
        // Gives the phone a change that the cloud lacks before the sync. Without it the first such
        // change is the box's own payment.
        if (hasSomethingOfItsOwn) Player.Wallet.Undo.Credit(1, null);
        long before = Progress.Coins;
        PlayOnAbroad();
        Syncs.Sync(forceSync: true);
        Game.Play(1);
        // The second tap collects the cards. It comes after the sync, so a restore that did not
        // wait would leave the coins at their former number.
        Game.Press("OpenBoxScreen/Tap");
        Assert.True(Progress.Coins > before);
        // Both cases end in the question instead of a silent restore, because the coins just paid
        // exist only on the phone.
        Game.PlayUntil(static () => IsAsked);
    }

    /// <summary>Whatever the player paid or collected there would belong to the older save.</summary>
    [Theory]
    [InlineData("ShopButton", "ShopPopup")]
    [InlineData("CuesButton", "CuesScreen")]
    [InlineData("StarRoadButton", "StarRoadScreen")]
    [InlineData("WorldTourButton", "WorldTourPopup")]
    public void ARestoreComesBeforeThePlayerPaysOrCollects(string way, string screen)
    {
        StartBeforeAnotherDevicePlaysOn(level: Furthest - 1);
        Start("phone");
        Press(way);
        Game.PlayUntilShown(screen);
        Game.Play(1);
        PlayOnAbroad();
        Sync();
        AssertTheMapIsTheClouds();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ARestoreWaitsForAPurchase(bool isPaid)
    {
        StartBeforeAnotherDevicePlaysOn(level: Furthest - 1);
        Start("phone");
        Press("ShopButton");
        Press("CoinsHat/Buy");
        Game.PlayUntilShown("StoreSheet");
        PlayOnAbroad();
        Sync();
        Game.Play(1);
        // The store's sheet is still open, so the shop must keep the focus although the newer save
        // has been found.
        Assert.Equal("ShopPopupState", StateMachine.Instance.FocusedState.Name);
        Press(isPaid ? "StoreSheet/Buy" : "StoreSheet/Cancel");
        if (isPaid)
        {
            // A paid purchase is a change of the phone's own, so the player has to choose, but
            // only after the confirmation has been closed. A cancelled one leaves nothing to lose
            // and the restore follows without a question.
            Press("PurchaseCompletePopup/Main");
            Assert.False(IsAsked);
            Game.PlayUntil(static () => IsAsked);
        }
        else AssertTheMapIsTheClouds();
    }

    /// <summary>A desktop's window may stay open for days, often with the next level's card.</summary>
    [Theory]
    [InlineData("map")]
    [InlineData("card")]
    [InlineData("minimised")]
    public void WhoComesBackToTheWindowFindsTheNewestSave(string left)
    {
        StartBeforeAnotherDevicePlaysOn();
        if (left == "card") Game.PressLevel(1);
        Game.Play(1);
        PlayOnAbroad();
        ComeBackAfter(seconds: 60);
        Game.Play(1);
        // A minute away must not restart anything, though the newer save already lies in the
        // cloud. Only the nine hours (32,400 seconds) below do.
        Assert.False(FadeCanvas.IsScreenLeaving || StateIdentifiers.LoadingState.IsOpen);
        ComeBackAfter(seconds: 9 * 3600);
        AssertTheMapIsTheClouds();

        void ComeBackAfter(double seconds)
        {
            // Only the minimised window is paused as well. In the other two cases the focus is the
            // only sign that the player left and came back.
            Game.SetFocused(false);
            Game.SetPaused(left == "minimised");
            Game.Host.Advance(seconds);
            Game.SetFocused(true);
            Game.SetPaused(false);
        }
    }

    private void StartBeforeAnotherDevicePlaysOn(int level = 0)
    {
        Start("phone");
        Earn(Furthest, coins: 0);
        Sync();
        // Keeps the save at Furthest aside for PlayOnAbroad. The statement fails if the table
        // exists, so this helper can run only once for each backend folder.
        ChangeTheCloud("CREATE TABLE abroad AS SELECT * FROM saves");
        // Takes the phone back to the lower level before the second sync, so that phone and cloud
        // agree on it until PlayOnAbroad is called.
        Player.CurrentLevelVariable.Value = level;
        Earn(level, coins: 0);
        Sync();
    }

    /// <summary>
    /// Puts the saved row back under another origin, 'abroad', with a stored value one above the
    /// present one, so that it counts as newer than what the phone last sent.
    /// </summary>
    private void PlayOnAbroad() =>
        ChangeTheCloud("REPLACE INTO saves SELECT account, 'abroad', metadata, data, (SELECT stored + 1 FROM saves) FROM abroad");

    /// <summary>
    /// Writes past the backend straight into its database. Without pooling, the file is released as
    /// soon as the connection is disposed.
    /// </summary>
    private void ChangeTheCloud(string sql)
    {
        using SqliteConnection book = new($"Data Source={Path.Combine(Backend.Folder, "accounts.db")};Pooling=False");
        book.Open();
        using SqliteCommand command = book.CreateCommand();
        command.CommandText = sql;
        command.ExecuteNonQuery();
    }

    private void AssertTheMapIsTheClouds()
    {
        // The loading state has to be awaited first: the old map may still be open, and PlayToMap
        // alone could be content with that.
        Game.PlayUntil(static () => StateIdentifiers.LoadingState.IsOpen);
        Game.PlayToMap();
        Game.PlayUntilFree();
        Assert.Equal((Furthest, Furthest), (Progress.Level, PlayedMap.Saga.PlayerPin.CurrentLevelLauncher.LevelNumber));
        Assert.Null(PlayedGame.Find("LevelInfoPopup"));
        // Furthest counts from 0, so the player stands on the sixth level and 5 + 2 = 7 is the
        // first one beyond. Pressing it must open no card, and nothing may still cover the screen.
        Game.PressLevel(Furthest + 2);
        Game.Play(1);
        Assert.False(PlayedMap.IsCardOpen || Pictures.IsScreenCovered);
    }

    private void StartWithAnotherSaveInTheCloud()
    {
        Start("phone");
        Earn(Furthest, coins: 500);
        Sync();
        Quit();
        // Without this folder the phone starts afresh while the cloud keeps level 5 and 500 coins.
        // Closing the popup below leaves the conflict open, so that the test's own Sync raises it
        // again.
        Directory.Delete(Path.Combine(FolderOf("phone"), "cv1"), true);
        Start("phone");
        Press("SyncPopup/Close");
    }

    private void EnterFirstLevel()
    {
        Game.PlayUntil(static () => StateIdentifiers.MainMenuState.IsFocused);
        Game.PressLevel(1);
        Press("LevelInfoPopup/Main");
        Game.PlayToTurn();
    }
}
