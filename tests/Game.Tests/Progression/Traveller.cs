using Engine.Animation;
using Engine.Content;
using Game.Core.Clocks;
using Game.Economy;
using Game.Levels;
using Game.Persistence;
using Game.Players;
using Game.States;
using Game.Tests.Map;
using Game.Tests.Matches;
using Game.Variables;
using Services.StandIns;

namespace Game.Tests.Progression;

/// <summary>A player who has come some way, and comes back to the game session after session.</summary>
public sealed class Traveller : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("one-old-cue-rewards-").FullName;
    private readonly List<string> obstacles = [];

    /// <summary>Begins a first session on the map, with some levels won and nothing collected.</summary>
    /// <param name="stars">What each of them brought, from the first level on.</param>
    public Traveller(params int[] stars)
    {
        Game = new(folder, files: PlayedGame.DailyBonus(enabled: true));
        Game.StartAt(stars.Length + 1);
        WorldLayoutData world = WorldLayoutService.Instance.WorldLayoutData;
        for (int level = 0; level < stars.Length; level++)
        {
            world.TryFindTourWithLevel(level, out TourLayout tour);
            Player.ToursData.SetStars(tour.Name, level, stars[level], keepMaximum: false);
        }
        Library.Get<IntVariable>("TotalStars").Value = stars.Sum();
        Player.CollectedCitiesRewards.Value = 0;
        Library.Get<BoolVariable>("IsTutorialFTUEComplete").Value = true;
        WaitForMap();
    }

    public PlayedGame Game { get; private set; }

    public static PlayerData Player => Library.Get<PlayerData>("PlayerData");

    public static long Coins => EconomyWrapper.GetProductAmountInWallet("coin");

    /// <summary>Whether the daily bonus is switched on from the next session.</summary>
    public bool GetsPost { get; set; }

    /// <summary>Closes the game and starts it again, up to the map.</summary>
    public void ComeBack(bool offline = false)
    {
        Game.Dispose();
        Start(offline);
    }

    /// <summary>Starts again with only what had been saved by now: nothing of what a game does as it closes.</summary>
    public void ComeBackAfterCrash(bool offline = false)
    {
        Game.Frame();
        ((LocalPersistenceService)PersistenceService.Implementation).SyncPendingChanges();
        Dictionary<string, byte[]> saved = Directory.GetFiles(folder, "*", SearchOption.AllDirectories).ToDictionary(static path => path, File.ReadAllBytes);
        Game.Dispose();
        foreach ((string path, byte[] bytes) in saved)
            File.WriteAllBytes(path, bytes);
        Start(offline);
    }

    /// <summary>Lets nothing more be written to the wallet's file in this session, nor sent to the cloud.</summary>
    public void BlockWallet()
    {
        Game.ExpectErrors("Could not save");
        Library.Get<StandIn>("Backend").Condition = Condition.Offline;
        PersistenceService.WriteNow();
        foreach (string file in Directory.GetFiles(Path.Combine(folder, "cv1", "Wallet")))
            obstacles.Add(Directory.CreateDirectory(file[..^1] + "b").FullName); // where the old file would go
    }

    /// <summary>Presses something as soon as it can be used, and lets a moment pass.</summary>
    public void Press(string path, double seconds = 0.4)
    {
        Game.PressWhenUsable(path);
        Game.Play(seconds);
    }

    /// <summary>Wins the level that comes next, and goes back to the map.</summary>
    public void Win()
    {
        _ = new PlayedMatch(Game, null);
        PlayedMatch.Match.WinMatch();
        Press("WinPopup/Main");
    }

    /// <summary>Waits for a box to stand still, and taps it open.</summary>
    public void OpenBox()
    {
        WaitForBox();
        Tap(1.1);
    }

    /// <summary>Taps the screen of a box, and lets some time pass.</summary>
    public void Tap(double seconds)
    {
        Game.Press("OpenBoxScreen/Tap");
        Game.Play(seconds);
    }

    public void WaitForBox() => Game.PlayUntil(static () => PlayedGame.Find("OpenBoxScreen") is { } screen && screen.GetComponent<Animator>().IsIn("Idle"));

    public void Dispose()
    {
        Game.Dispose();
        Directory.Delete(folder, true);
    }

    private void Start(bool offline)
    {
        obstacles.ForEach(Directory.Delete);
        obstacles.Clear();
        Game = new(folder, offline ? new() { ["Time.condition"] = "offline" } : null, PlayedGame.DailyBonus(GetsPost));
        WaitForMap();
    }

    private void WaitForMap()
    {
        Game.PlayUntil(static () => StateIdentifiers.MainMenuState.IsOpen && !TimeService.Instance.IsAsking);
        Game.PlayUntilFree();
    }
}
