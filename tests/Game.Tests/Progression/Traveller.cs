using Engine.Content;
using Game.Economy;
using Game.Levels;
using Game.Players;
using Game.States;
using Game.Variables;

namespace Game.Tests.Progression;

/// <summary>A player who has come some way, and comes back to the game session after session.</summary>
public sealed class Traveller : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("one-old-cue-rewards-").FullName;

    /// <summary>Ends a first session in which some levels were won.</summary>
    /// <param name="stars">What each of them brought, from the first level on.</param>
    public Traveller(params int[] stars)
    {
        Game = new(folder, files: PlayedGame.DailyBonus(enabled: true));
        Game.PlayToMap();
        WorldLayoutData world = WorldLayoutService.Instance.WorldLayoutData;
        for (int level = 0; level < stars.Length; level++)
        {
            world.TryFindTourWithLevel(level, out TourLayout tour);
            Player.ToursData.SetStars(tour.Name, level, stars[level], keepMaximum: true);
        }
        Library.Get<IntVariable>("TotalStars").Value = stars.Sum();
        Player.MaximumUnlockedLevel.Value = Player.CurrentLevelVariable.Value = stars.Length;
        Library.Get<BoolVariable>("IsTutorialFTUEComplete").Value = true;
        Player.Save();
    }

    public PlayedGame Game { get; private set; }

    public static PlayerData Player => Library.Get<PlayerData>("PlayerData");

    public static long Coins => EconomyWrapper.GetProductAmountInWallet("coin");

    /// <summary>Closes the game and starts it again, up to the map.</summary>
    public void ComeBack(bool dailyBonus = false, Dictionary<string, string> settings = null)
    {
        Game.Dispose();
        Game = new(folder, settings, PlayedGame.DailyBonus(dailyBonus));
        Game.PlayUntil(static () => StateIdentifiers.MainMenuState.IsOpen);
        Game.Play(0.5);
    }

    /// <summary>Presses something as soon as it is there, and lets a moment pass.</summary>
    public void Press(string path, double seconds = 0.4)
    {
        Game.PlayUntil(() => PlayedGame.Find(path) != null);
        Game.Press(path);
        Game.Play(seconds);
    }

    public void Dispose()
    {
        Game.Dispose();
        Directory.Delete(folder, true);
    }
}
