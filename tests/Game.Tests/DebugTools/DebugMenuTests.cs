/*
 * Drives the debug menu by its buttons, its hot keys and commands called by name, and checks the
 * effect on the game. Most tests start with PlayedDebugMenu.OnMap, which switches the tools on by
 * a setting and plays to the map; the last one starts without that setting and expects no tools.
 * Choose walks through the menu's pages by their captions, so a renamed page or button breaks a
 * test. Frames are played after an action to let its effect show, and many steps build on the
 * state left by those before.
 */
using System.Numerics;
using Engine.Content;
using Engine.Drawing;
using Engine.Hosting;
using Engine.Objects;
using Engine.Running;
using Engine.Scenes;
using Game.Configuration.ABTests;
using Game.Configuration.Tables;
using Game.Debug;
using Game.DebugTools.Automation;
using Game.DebugTools.Menu;
using Game.Economy;
using Game.Levels;
using Game.Localization;
using Game.Matches;
using Game.Matches.Arranging;
using Game.Physics;
using Game.States;
using Game.Tests.Map;
using Game.Variables;
using Game.Variables.Commands;
using SkiaSharp;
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
        // Going down from 100000 shows that the command sets the amount instead of adding to it.
        game.Choose("1 Wallet", "Set Coins to 1000");
        Assert.Equal(1000, EconomyWrapper.GetProductAmountInWallet("coin"));

        game.Choose("5 Screens", "Popups", "Open Popup: BallStrip");
        game.PressWhenUsable("DebugBallStrip/Main");
        game.Play(0.2);
        Assert.StartsWith("1/", PlayedGame.TextOf("DebugBallStrip/Progress"));
        game.TakePicture("debug-ball-strip");
        game.PressKey(Key.Escape);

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
        Assert.All(Loaded.All<VisualPocket>().Where(static pocket => pocket.IsActiveAndEnabled), static pocket => Assert.True(IsOutlined(pocket)));
        Assert.True(IsOutlined(PlayedGame.Find("HUD/Menu").Transform));
        // The same entry is a toggle: chosen again, it takes the outlines away.
        game.Choose("4 Table", "Outline colliders and buttons");
        Assert.Null(PlayedGame.Find("Debug Renderer"));

        game.PressKey(Key.R);
        Assert.NotNull(Shared.CueBall.Value.GetComponent<RearrangeableBall>());
        game.PressKey(Key.LeftShift, Key.R);
        Assert.Null(Shared.CueBall.Value.GetComponent<RearrangeableBall>());

        // W without Shift has to leave the match alone, which shows that the modifier belongs to
        // the hot key.
        game.PressKey(Key.W);
        Assert.Equal(MatchState.Ongoing, Shared.CurrentMatchState.Value);
        game.PressKey(Key.LeftShift, Key.W);
        game.PlayUntilShown("WinPopup");
        game.Play(5);
        // Read once the reward of the first win has had time to arrive, so that a reward for a
        // second win would be seen.
        long coins = EconomyWrapper.GetProductAmountInWallet("coin");
        game.PressKey(Key.LeftShift, Key.W);
        game.Play(5);
        Assert.Equal(coins, EconomyWrapper.GetProductAmountInWallet("coin"));

        static bool IsOutlined(Component shape) => shape.Transform.Children.ToArray().Any(static child => child.Name == "Debug Renderer");
    }

    /// <summary>Whatever a service offers must not throw, on the map or at the table.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void EveryCommandRuns(bool atTheTable)
    {
        // Commands whose names start with one of these are skipped, for instance because they
        // leave the scene, end the match or throw on purpose. One start can cover a whole family:
        // "Load level" stands for the entries of the single levels.
        string[] leaving =
        [
            "Load level", "OpenGameplay", "RestartScene", "StartAnew", "PlayLastLevel", "RandomStars", "AllStars", "Clean", "OpenOfferSimulation",
            "Toggle Debug Tools", "Throw Test Exception", "Win Match", "Lose Match",
        ];
        using PlayedGame game = PlayedDebugMenu.OnMap();
        game.ExpectErrors("### ADJUST");
        if (atTheTable)
        {
            DebugMenu.ExecuteCommandByName("OpenGameplay");
            game.PlayToTable();
        }
        Command[] commands = [.. DebugMenu.Instance.FindCommands().Where(command => !leaving.Any(command.Name.StartsWith))];
        // Guards the loop: if the search found few or no commands, next to nothing would be tried
        // and the test would still pass.
        Assert.True(commands.Length > 150);
        foreach (Command command in commands)
        {
            command.Execute();
            game.Frame();
        }
        game.TakePicture("debug-everything");
    }

    [Fact]
    public void CommandsChangeTheGameAndCleaningLeavesNothingBehind()
    {
        using PlayedGame game = PlayedDebugMenu.OnMap();
        void Run(params string[] names) => Assert.All(names, static name => Assert.True(DebugMenu.ExecuteCommandByName(name)));
        // The order matters: clearing after AwardUndo leaves 0 undos, and AwardAimBoost after the
        // clearing leaves 5 aim boosts.
        Run("AwardUndo", "ClearConsumables", "AwardAimBoost", "AddStars10", "Change cue: HotTea", "SetLivesGroup", "ToggleSpanish");
        Run([.. Enumerable.Repeat("MoreFails", 50)]);
        game.PlayUntil(static () => LocalizationService.CurrentLanguage == "es");
        Assert.Equal([0, 5, 200], ((string[])["cons:Undo", "cons:AimBoost", "coin"]).Select(EconomyWrapper.GetProductAmountInWallet));
        Assert.Equal((10, "HotTea"), (DebugMenu.GetVariableValue<int>("TotalStars"), PlayedMap.Player.CueIdentifier.Value));
        Assert.Equal("groupA", ABTestService.GetUserGroup("LivesToPlay_ConsumableCosts_v1"));
        // The fifty MoreFails above must have brought the counter to the settings' maximum and not
        // past it.
        Assert.Equal(Library.Get<FailsCounterSettingsEntityObserver>("FailsCounterSettings").Entity.Max, Library.Get<IntVariable>("FailsCounter").Value);

        game.Choose("2 Levels", "Unlock the current tour");
        game.Choose("3 Progress", "Stars: three on every passed level");
        // The stars command goes through the loading state, which is awaited first so that
        // PlayToMap ends on the map loaded afterwards.
        game.PlayUntil(static () => StateIdentifiers.LoadingState.IsOpen);
        game.PlayToMap();
        Assert.Equal(11, PlayedMap.Player.MaximumUnlockedLevel.Value);
        // Level 11 is unlocked but not passed, so it keeps 0 stars, while 0 and 10, both below it,
        // get 3.
        Assert.Equal([3, 3, 0], ((int[])[0, 10, 11]).Select(static level => PlayedMap.Player.ToursData.GetStars("World1Tour1", level)));

        game.Choose("8 Accounts and data", "Quit and delete ALL progress");
        Assert.True(game.IsQuitting);
        // Closed before the folder is looked at, so that anything written on the way out would be
        // found too.
        game.Close();
        Assert.Empty(Directory.GetFileSystemEntries(game.Host.DataFolder));
    }

    [Fact]
    public void ScenesAreLeftAtAnyMomentAndTheGameGoesOn()
    {
        using PlayedGame game = PlayedDebugMenu.OnMap();
        foreach (string command in (string[])["RestartScene", "OpenGameplay", "RestartScene", "StartAnew", "PlayLastLevel"])
        {
            // Worked out before the command runs, since RestartScene returns to wherever the game
            // is: the first time to the map, the second time, after OpenGameplay, to the table. &&
            // binds closer than ||, so the open state matters for RestartScene alone.
            bool leadsToTable = command is "OpenGameplay" or "PlayLastLevel" || command == "RestartScene" && StateIdentifiers.GameplayState.IsOpen;
            Scene former = SceneManager.ActiveScene;
            DebugMenu.ExecuteCommandByName(command);
            game.PlayUntil(() => SceneManager.ActiveScene != former);
            game.Play(0.5);
            if (leadsToTable) game.PlayToTable();
            else game.PlayToMap();
        }
        game.Choose("4 Table", "Draw convenient pockets");
        game.TakePicture("debug-pockets");
        game.PressKey(Key.LeftShift, Key.L);
        Assert.Equal(MatchState.LossOutOfTurns, Shared.CurrentMatchState.Value);
    }

    [Fact]
    public void TheLayoutOfATableWithKeyholesIsDrawn()
    {
        using PlayedGame game = PlayedDebugMenu.OnMap();
        Shared.CurrentLevel.Value = LevelFile.GetSettings("LateGuests");
        game.PlayToTable();
        game.Choose("4 Table", "Draw the table's layout");
        game.TakePicture("debug-table-layout");

        using SKBitmap picture = new((int)game.Host.Size.X, (int)game.Host.Size.Y);
        using SKCanvas canvas = new(picture);
        // The bitmap has the window's size, so its pixels and those given by Screen.ToPixels
        // coincide.
        game.Frame(canvas: canvas);
        (string What, Vector2 Place, SKColor Color)[] lines =
        [
            ("cushion before cutting", new(-100, 59), SKColors.Magenta), ("cushion after cutting", new(-60, 63.5f), SKColors.Cyan),
            ("keyhole", new(-5, 53), SKColors.Lime), ("keyhole's mouth", new(-94, 57.4f), SKColors.Cyan), ("cutter", new(0, 81), SKColors.Red),
            ("room for a ball to come", new(0, 45), SKColors.White), ("way of the cue", new(50, 0), SKColors.Yellow)
        ];
        Assert.All(lines, line =>
        {
            Vector2 pixel = Screen.ToPixels(Camera.Main.WorldToScreen(new(line.Place, 0)).AsVector2());
            // A square of 7 by 7 pixels about the point: i = 0 is (-3, -3), 24 is the point itself
            // and 48 is (3, 3). It makes up for thin lines and rounding.
            IEnumerable<SKColor> around = Enumerable.Range(0, 49).Select(i => picture.GetPixel((int)pixel.X + i % 7 - 3, (int)pixel.Y + i / 7 - 3));
            Assert.True(around.Any(found => Difference(found, line.Color) < 180), $"The {line.What} is not drawn.");
        });

        // Sums the differences of the three channels, from 0 to 765. The limit of 180 admits a
        // blended line, yet tells the listed colours apart: cyan and white differ by 255.
        static int Difference(SKColor a, SKColor b) => Math.Abs(a.Red - b.Red) + Math.Abs(a.Green - b.Green) + Math.Abs(a.Blue - b.Blue);
    }

    [Fact]
    public void HoldingBothButtonsHidesTheToolsAndBringsThemBack()
    {
        using PlayedGame game = PlayedDebugMenu.OnMap();
        // Each hold starts from what the one before left. The switch comes between 1.9 and 2.1
        // seconds; a hold of 4.5 seconds leaves hidden tools hidden.
        foreach ((double seconds, bool isShown) in (ReadOnlySpan<(double, bool)>)[(1.9, true), (2.1, false), (4.5, false), (2.1, true)])
        {
            foreach (InputKind kind in (InputKind[])[InputKind.PointerDown, InputKind.PointerUp])
            {
                game.Host.Give(new(kind, Button: PointerButton.Primary));
                game.Host.Give(new(kind, Button: PointerButton.Secondary));
                game.Play(kind == InputKind.PointerDown ? seconds : 0.1);
            }
            Assert.Equal(isShown, PlayedGame.Find("OpenDebugMenu") != null);
        }
    }

    [Fact]
    public void TheConsoleMailsTheEndOfALongLog()
    {
        using PlayedGame game = PlayedDebugMenu.OnMap();
        for (int i = 0; i < 900; i++) Log.Warning($"line {i} of 1+1 & more");
        game.Press("OpenLog");
        game.Press("LogPanel/Mail");
        game.TakePicture("debug-console");
        string address = Assert.Single(game.Host.OpenedAddresses).AbsoluteUri;
        Assert.InRange(address.Length, 6000, 8000);
        Assert.StartsWith("mailto:?subject=Device%3A%20", address);
        Assert.Contains("line%20899%20of%201%2B1%20%26%20more", address);
    }

    [Fact]
    public void LookupsTellWhatIsMissingAndDoNotThrow()
    {
        using PlayedGame game = PlayedDebugMenu.OnMap();
        DebugMenu.SetVariableValue("TotalStars", 7);
        Assert.Equal(7, DebugMenu.GetVariableValue<int>("TotalStars"));
        Assert.Null(DebugMenu.GetVariable<bool>("TotalStars"));
        Assert.False(DebugMenu.ExecuteCommandByName("Nothing"));
        Assert.False(DebugMenu.HasVariable("Nothing"));
        // Three of the calls above fail, by a wrong type, an unknown command and an unknown
        // variable, and each logs one error.
        Assert.Equal(3, game.Errors.Count());
        game.ExpectErrors("TotalStars cannot be converted", "Command not found: Nothing", "Could not find variable with name: Nothing.");
    }

    /// <summary>
    /// Together % and # give ctrl and shift, &amp; gives alt, and a key may be written in lower
    /// case. Text without a known key gives Key.None and no modifiers.
    /// </summary>
    [Theory]
    [InlineData("%#a", Key.A, false, true, true), InlineData("&f5", Key.F5, true, false, false)]
    [InlineData("space", Key.None, false, false, false), InlineData("", Key.None, false, false, false)]
    public void HotKeysAreRead(string text, Key key, bool alt, bool shift, bool ctrl) => Assert.Equal(new(key, alt, shift, ctrl), HotKeyData.Parse(text));

    [Fact]
    public void WithoutTheSwitchThereAreTagsButNoToolsAndNoHotKeys()
    {
        using PlayedGame game = PlayedGame.OnMap();
        Assert.Null(DebugMenu.Instance);
        Assert.Empty(Loaded.All<CommandNode>());
        Assert.Equal("SettingsButton", Assert.Single(TagComponent.FindAll(Tag.SettingsButton)).Name);
        Shared.CurrentLevel.Value = WorldLayoutService.Instance.CurrentLevel;
        game.PlayToTable();
        Assert.Equal((0, 1), (TagComponent.Count(Tag.SettingsButton), TagComponent.Count(Tag.InGameHudMenuButton)));
        // The keys that win, lose and rearrange when the tools are on must change nothing here.
        foreach (Key key in (Key[])[Key.W, Key.L, Key.R]) game.PressKey(Key.LeftShift, key);
        game.PressKey(Key.R);
        Assert.Equal(MatchState.Ongoing, Shared.CurrentMatchState.Value);
        Assert.Null(GameplayService.Instance.RearrangeBallsSystem);
    }
}
