using System.Numerics;
using Engine.Content;
using Engine.Interface;
using Engine.Scenes;
using Game.Levels;
using Game.Matches;
using Game.Physics;
using Game.Players;
using Game.Variables;
using Xunit;

namespace Game.Tests.Matches;

/// <summary>A level on the table, played by code.</summary>
public sealed class PlayedMatch : IDisposable
{
    /// <summary>An error that no level can rule out: on any table, balls can come to rest so that no target has a straight way to a pocket.</summary>
    public const string NoPocketInSight = "Unable to find a Target Pocket";

    /// <param name="level">The name of a level's file; the level that the player has reached if left out.</param>
    /// <param name="files">Paths and texts of content that only the test has.</param>
    public PlayedMatch(string level = null, params (string Path, string Text)[] files) : this(PlayedGame.OnMap(files), level) { }

    /// <param name="game">A game on its map.</param>
    public PlayedMatch(PlayedGame game, string level)
    {
        Game = game;
        Start(level);
    }

    private PlayedMatch(PlayedGame game) => Game = game;

    /// <summary>Takes over the match that a game is in.</summary>
    public static PlayedMatch Running(PlayedGame game) => new(game);

    /// <summary>Plays a level that only the test has: its rules, and its balls after the cue ball.</summary>
    public static PlayedMatch On(string rules, string balls, int turns = 10) => new("Tested", ("levels/Tested.json", $$"""
        {
          "settings": { "turnConstraints": {{turns}}, "rulesetIndexer": { {{rules}} } },
          "layout": { "table": { "use": "TableStandard" }, "balls": [{ "use": "BallCue", "position": [-63.5, 0] }, {{balls}}] }
        }
        """));

    public PlayedGame Game { get; }
    public static PlayerData Player => Library.Get<PlayerData>("PlayerData");
    public static MatchVariables Shared => MatchVariables.Instance;
    public static Match Match => GameplayService.Instance.CurrentMatch;
    public static MatchState State => Shared.CurrentMatchState.Value;

    /// <summary>Goes to the table, and waits for the first turn.</summary>
    public void Start(string level = null)
    {
        Shared.CurrentLevel.Value = level == null ? WorldLayoutService.Instance.CurrentLevel : LevelFile.GetSettings(level);
        Library.Get<IntVariable>("CurrentLevelNumber").Value = Shared.CurrentLevel.Value.LevelNumber;
        Shared.TurnPrepared.Value = false;
        SceneManager.Load("Gameplay");
        Game.PlayUntil(static () => Shared.TurnPrepared.Value);
    }

    /// <summary>Shoots towards a point and waits until the next turn is there, or the match is decided.</summary>
    public void Shoot(Vector2 towards, float force, Vector2 spin = default, double secondsAFrame = 1 / 60.0)
    {
        AtShot = Describe();
        Match.TakeShot(towards - Shared.CueBall.Value.Position, spin.X, spin.Y, force);
        for (int frames = 60 * 60; frames > 0 && !IsShotOver; frames--) Game.Frame(secondsAFrame);
        Assert.True(IsShotOver, "The shot never ends.");
    }

    private static bool IsShotOver => Shared.TurnPrepared.Value && State != MatchState.PrepareWin;

    /// <summary>Lays the cue ball and another one before a pocket and shoots.</summary>
    public void Pot(Ball ball, VisualPocket pocket = null) => Shoot(LayBeforePocket(ball, pocket), 0.3f, new(0, -0.3f));

    /// <summary>The same, but does not wait for anything.</summary>
    public static void BeginPot(Ball ball, VisualPocket pocket = null) =>
        Match.TakeShot(LayBeforePocket(ball, pocket) - Shared.CueBall.Value.Position, 0, -0.3f, 0.3f);

    /// <summary>Sends both a ball and the cue ball into a corner, and answers where the cue ball was shot from.</summary>
    public Vector2 PotWithCueBall(Ball ball)
    {
        Pocket pocket = Shared.CurrentPockets.Values[0].PocketRepresentation;
        Vector2 inwards = Vector2.Normalize(pocket.AimPosition - pocket.Position), from = pocket.AimPosition + inwards * 30;
        ball.SpotAt(pocket.AimPosition + inwards * 6);
        Shared.CueBall.Value.SpotAt(from);
        Shoot(pocket.AimPosition, 0.5f, new(0, 1));
        Assert.Contains(Shared.CurrentTable.Value.ShotResults.PocketCollisions, pot => pot.Ball.Type == BallType.Cue);
        Assert.Contains(Shared.CurrentTable.Value.ShotResults.PocketCollisions, pot => pot.Ball == ball);
        return from;
    }

    private static Vector2 LayBeforePocket(Ball ball, VisualPocket pocket)
    {
        Pocket aimed = (pocket ?? Shared.CurrentPockets.Values[0]).PocketRepresentation;
        Vector2 mouth = aimed.AimPosition, inwards = Vector2.Normalize(mouth - aimed.Position);
        ball.SpotAt(mouth + inwards * 15);
        Shared.CueBall.Value.SpotAt(mouth + inwards * 40);
        return mouth;
    }

    /// <summary>Nudges the cue ball, and hits nothing.</summary>
    public void Miss() => Shoot(Shared.CueBall.Value.Position - Vector2.UnitX, 0.05f);

    /// <summary>Waits until the level has begun anew.</summary>
    public void PlayToNextMatch()
    {
        Match last = Match;
        Game.PlayUntil(() => Match != null && !ReferenceEquals(Match, last) && Shared.TurnPrepared.Value);
    }

    /// <summary>Takes back the last shot.</summary>
    public void Undo()
    {
        GameplayService.Instance.RedoTurnSystem.Redo();
        Game.PlayUntil(static () => !Shared.IsRedoTurnActive.Value && Shared.TurnPrepared.Value);
    }

    /// <summary>How everything stood when the last shot was taken.</summary>
    public string AtShot { get; private set; }

    /// <summary>All balls and counters in words, for comparing.</summary>
    public static string Describe()
    {
        IEnumerable<string> balls = Shared.CurrentBalls.Values.Select(static ball =>
            $"{ball.Name} {ball.State.Name} {ball.Position} {ball.Body.Turn} {ball.SceneObject.IsActive} "
            + $"{ball.PocketOwner is null} {ball.GetComponent<BallSpawner>().HasSpawned}");
        return $"""
            Turn {Shared.CurrentTurn.Value}, {Shared.CurrentRuleset.Value.TurnRule.RemainingTurns} left, {Shared.CurrentScore.Value} points, {State.Name}
            Targets {NamesOf(Shared.CurrentTargetBalls)}, potted {NamesOf(Shared.PottedBalls)}, of those targets {NamesOf(Shared.PottedTargetBalls)}
            Streak {NamesOf(Shared.ConsecutiveBallsShot)}, group {Shared.CurrentSequenceIndex.Value}
            {string.Join('\n', balls)}
            """;
    }

    /// <summary>What the line at the screen's edge says.</summary>
    public string Footnote => PlayedGame.Find("FootnoteNotification/Label").GetComponent<Label>().Text;

    public static string NamesOf(BallVariables balls) => string.Join(' ', balls.Values.Select(static ball => ball.Name));

    public static Ball Ball(string name) => Array.Find(Shared.CurrentBalls.Values, ball => ball.Name == name);

    public void Dispose() => Game.Dispose();
}
