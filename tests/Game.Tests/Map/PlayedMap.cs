using Engine.Content;
using Engine.Objects;
using Game.Levels;
using Game.Map;
using Game.Map.Scrolling;
using Game.Matches;
using Game.Players;
using Game.States;
using Game.Variables.Commands;

namespace Game.Tests.Map;

/// <summary>Ways to play on the map. Levels are counted as the player sees them, from 1.</summary>
public static class PlayedMap
{
    /// <summary>A file with which every visit has room for a popup that nobody asked for.</summary>
    public static readonly (string, string) NoQuietReturns = ("assets/map/pace.json", """{ "type": "PopupPace", "name": "PopupPace" }""");

    public static PlayerData Player => Library.Get<PlayerData>("PlayerData");
    public static SagaMap Saga => Loaded.First<SagaMap>();
    public static SagaMapScrollRect View => Loaded.First<SagaMapScrollRect>();
    public static string City => PlayedGame.TextOf("CityTitle");
    public static bool IsCardOpen => Library.Get<StateIdentifier>("LevelInfoState").IsOpen;

    public static LevelLauncher Stop(int level) => Saga.GetLevelLauncherData(level - 1)?.LevelLauncher;

    extension(PlayedGame game)
    {
        /// <summary>Lets a game that has only just started find its player at a level, with two stars on all before and no reward waiting.</summary>
        public PlayedGame StartAt(int level)
        {
            game.PlayUntil(static () => Player.HasLoadedOnce);
            WorldLayoutData world = WorldLayoutService.Instance.WorldLayoutData;
            world.AssignLevelNumbers();
            for (int won = 0; won < level - 1; won++)
                Player.ToursData.SetStars(world.FindTour(world.FindCity(world.GetLevel(won))).Name, won, 2, keepMaximum: false);
            Player.MaximumUnlockedLevel.Value = level - 1;
            Player.CollectedCitiesRewards.Value = ~0;
            return game;
        }

        /// <summary>Plays the level of the open card, wins it, and stops when the map comes into sight again.</summary>
        public void WinAndReturn(int stars = 3)
        {
            game.Play(0.3);
            game.Press("LevelInfoPopup/Main");
            game.PlayToTurn();
            LevelSettings level = MatchVariables.Instance.CurrentLevel.Value;
            MatchVariables.Instance.CurrentScore.Value = stars == 0 ? 0 : level.ScoreProgression[stars - 1];
            Loaded.First<MatchBookkeeping>().BookWin(GameplayService.Instance.CurrentMatch.Ruleset, MatchVariables.Instance.CurrentScore.Value);
            Library.Get<Command>("GoToMap").Execute();
            game.PlayUntil(static () => Saga != null && PlayedGame.Find("Cover") == null);
        }

        /// <summary>Plays until the map takes presses again, and its popups have had the time to come.</summary>
        public void PlayUntilFree()
        {
            game.PlayUntil(static () => PlayedGame.Find("InputBlocker") == null, 15);
            game.Play(0.3);
        }

        public void CloseCard()
        {
            game.PressWhenUsable("LevelInfoPopup/Close");
            game.Play(0.3);
        }
    }
}
