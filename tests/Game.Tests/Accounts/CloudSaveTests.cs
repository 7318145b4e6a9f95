using Game.Accounts.Backend;
using Game.States;
using Game.Users;
using Services.StandIns;
using Xunit;

namespace Game.Tests.Accounts;

/// <summary>Nothing that was earned is lost, unless the player chose the other save.</summary>
public sealed class CloudSaveTests : Installations
{
    [Fact]
    public void WhatWasPlayedWithoutABackendGoesOnAsTheFirstGuests()
    {
        Start("phone", ("Backend", "offline"));
        Earn(level: 4, coins: 50);
        Assert.Null(UserService.User);

        Start("phone");
        string guest = UserService.User.UserId;
        Assert.Equal((4, 250), Progress);
        Earn(level: 5, coins: 10);

        Start("phone", ("Network", "offline"));
        Assert.Equal((guest, (5, 260)), (UserService.User.UserId, Progress));
    }

    [Fact]
    public void TwoInstallationsAreComparedAndTheChosenSaveStays()
    {
        Start("phone");
        Connect();
        Earn(level: 3, coins: 460);
        Sync();

        Start("laptop");
        Earn(level: 1, coins: 1040);
        Connect();
        Press("SyncPopup/Cloud/Use");
        Assert.Equal(("2", "1240", "4", "860"), (Figure("Device/Levels"), Figure("Device/Coins"), Figure("Cloud/Levels"), Figure("Cloud/Coins")));
        Game.Play(0.5);
        Game.TakePicture("sync-confirmation");
        Press("SyncConfirmationPopup/Back");
        Game.PlayUntil(static () => StateIdentifiers.SyncPopupState.IsFocused);
        Game.TakePicture("sync");
        Press("SyncPopup/Close");
        Game.PlayUntil(static () => Syncs.CanSync(forceSync: true));
        Assert.Equal((1, 1240), Progress);

        Start("laptop");
        Keep("Cloud");
        Assert.Equal(((3, 860), "860"), (Progress, TextOf("Coins/Amount")));
        Earn(level: 6, coins: 0);
        Sync();

        Start("phone");
        Keep("Device");
        Start("phone");
        Assert.Equal(((3, 860), false), (Progress, IsAsked));
    }

    /// <summary>Losing the note of who plays takes both wallet and progress out of sight.</summary>
    [Theory]
    [InlineData("Corvane_Caromia", "damaged")]
    [InlineData("Wallet", "deleted")]
    [InlineData("vaultra", "deleted")]
    public void TheCloudsCopyIsOfferedForALostFile(string domain, string fate)
    {
        Start("phone");
        Earn(level: 3, coins: 500);
        Sync();
        string user = UserService.User.UserId;
        Quit();
        string file = Path.Combine(FolderOf("phone"), "cv1", domain, domain == "vaultra" ? "ds" : $"u{user}s");
        if (fate == "damaged") File.WriteAllText(file, "not what it was");
        else File.Delete(file);

        Launch("phone", ("Network", "offline")); // saves what is left, and must not forget the loss
        Game.ExpectErrors("damaged");
        if (fate == "damaged") Press("SaveDamagedPopup/Main");
        Game.PlayToMap();
        Start("phone");
        Keep("Cloud");
        Assert.Equal((3, 700), Progress);
    }

    [Fact]
    public void TheGameCatchesUpWhenTheBackendReturns()
    {
        Start("phone", ("Backend", "failing"));
        Earn(level: 2, coins: 0);
        Backend.Condition = Condition.Working;
        ComeBackToTheMap();

        Backend.Condition = Condition.Offline;
        Game.Host.Advance(3600); // the session runs out, and cannot be renewed
        Sync();
        Assert.False(VaultraService.HasSession);
        Earn(level: 3, coins: 0);
        Backend.Condition = Condition.Working;
        ComeBackToTheMap();

        Quit();
        Directory.Delete(Path.Combine(FolderOf("phone"), "cv1"), true);
        Start("phone");
        Assert.Equal("4", Figure("Cloud/Levels"));
    }

    private static string Figure(string row) => TextOf($"SyncPopup/{row}/Value");

    private void ComeBackToTheMap()
    {
        bool isLoggedIn = false;
        Sessions.OnVaultraSessionsCreatedEvent += () => isLoggedIn = true;
        StateIdentifiers.MainMenuState.TryToGetStateIdentifier(out StateIdentifier menu);
        Game.PlayUntil(() =>
        {
            menu.Exit(customExit: true); // again and again, since an attempt that was bound to fail may still be under way
            return menu.Enter() && isLoggedIn;
        });
        AwaitSync();
    }
}
