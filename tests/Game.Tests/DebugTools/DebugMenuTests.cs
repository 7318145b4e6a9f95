using Engine.Content;
using Engine.Hosting;
using Engine.Objects;
using Game.Debug;
using Game.DebugTools.Menu;
using Game.Economy;
using Game.Levels;
using Game.Matches;
using Game.States;
using Game.Tests.Map;
using Xunit;

namespace Game.Tests.DebugTools;

public sealed class DebugMenuTests
{
    private static MatchVariables Shared => MatchVariables.Instance;

    [Fact]
    public void TheMenuSetsCoinsLoadsALevelAndItsHotKeyWinsIt()
    {
        using PlayedGame game = PlayedDebugMenu.OnMap();
        game.Choose("1 Wallet", "Set Coins to 100000");
        Assert.Equal(100_000, EconomyWrapper.GetProductAmountInWallet("coin"));
        game.Choose("1 Wallet", "Set Coins to 1000");
        Assert.Equal(1000, EconomyWrapper.GetProductAmountInWallet("coin"));

        LevelSettings level = Library.Get<CityLayout>("Saltmere").Levels[1];
        game.Choose("2 Levels", "Play in city 2: Saltmere", $"Load level: {level.Name}");
        game.PlayToTable();
        Match match = GameplayService.Instance.CurrentMatch;
        game.Play(1);
        Assert.Same(match, GameplayService.Instance.CurrentMatch);
        Assert.Same(level, Shared.CurrentLevel.Value);

        game.Choose("4 Table", "Outline colliders and buttons");
        game.Press("OpenDebugMenu");
        game.TakePicture("debug-menu");
        game.Press("DebugPanel/Close");
        game.PressKey(Key.W);
        Assert.Equal(MatchState.Ongoing, Shared.CurrentMatchState.Value);
        game.PressKey(Key.LeftShift, Key.W);
        game.PlayUntil(static () => PlayedGame.Find("WinPopup") != null);
    }

    [Fact]
    public void WithoutTheSwitchThereAreNoToolsAndNoHotKeys()
    {
        using PlayedGame game = PlayedGame.OnMap();
        Assert.Null(DebugMenu.Instance);
        Assert.Empty(Loaded.All<CommandNode>());
        Shared.CurrentLevel.Value = WorldLayoutService.Instance.CurrentLevel;
        game.PlayToTable();
        foreach (Key key in (Key[])[Key.W, Key.L, Key.R]) game.PressKey(Key.LeftShift, key);
        game.PressKey(Key.R);
        Assert.Equal(MatchState.Ongoing, Shared.CurrentMatchState.Value);
        Assert.Null(GameplayService.Instance.RearrangeBallsSystem);
    }
}
