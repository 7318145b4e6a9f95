using System.Text.RegularExpressions;
using Engine.Content;
using Game.Levels;
using Game.Matches;
using Game.Tests.Matches;
using Game.Variables;
using Xunit;
using static Game.Tests.Matches.PlayedMatch;

namespace Game.Tests.Levels;

/// <summary>Every level, played with the first cue and no help.</summary>
public class DifficultyTests
{
    private const float SteadyHand = 0.1f, ShakingHand = 0.5f;
    private const int Tries = 100, ManyTurns = 20, PointsForATurnLeft = 500;

    private static IEnumerable<LevelSettings> Levels =>
        Library.Get<WorldLayoutData>("World1").Tours.SelectMany(tour => tour.Cities).SelectMany(city => city.Levels);

    [Fact]
    public void ASteadyHandEarnsThreeStarsEverywhere()
    {
        using PlayedMatch match = new("TwoGulls");
        match.Game.ExpectErrors(NoPocketInSight);
        Assert.All(Levels, level => Assert.NotEmpty(ThreeStarTries(match, level, 40)));
    }

    /// <summary>
    /// Writes to artifacts/survey/ how a player with a shaking hand fares in each level, or in those that the environment
    /// variable LEVELS matches. Whoever designs a level sets its turns and stars by that.
    /// </summary>
    [Fact(Explicit = true)]
    public void Survey()
    {
        using PlayedMatch match = new("TwoGulls");
        match.Game.ExpectErrors(NoPocketInSight);
        string folder = Directory.CreateDirectory(Path.Combine(PlayedGame.Repository, "artifacts/survey")).FullName;
        foreach (LevelSettings level in Levels.Where(level => Regex.IsMatch(level.Name, Environment.GetEnvironmentVariable("LEVELS") ?? "")))
        {
            string file = Path.Combine(folder, $"{level.LevelNumber + 1:00}-{level.Name}.txt");
            File.WriteAllLines(file, [DescribeOpening(match, level), .. DescribeTries(match, level)]);
        }
    }

    private static string[] DescribeTries(PlayedMatch match, LevelSettings level)
    {
        int perfect = ThreeStarTries(match, level, 20).Count();
        int limit = level.TurnConstraints, blindBefore = BlindChoices();
        if (limit > 0) level.TurnConstraints = ManyTurns;
        List<(int Turns, int Points)> clearances = [];
        for (int seed = 0; seed < Tries; seed++)
        {
            if (!Wins(match, level, new(new Random(seed), ShakingHand))) continue;
            int turns = Shared.CurrentTurn.Value - 1;
            clearances.Add((turns, Shared.CurrentScore.Value - Bonus(level.TurnConstraints, turns)));
        }
        int[] stars = [.. clearances.Where(run => limit == 0 || run.Turns <= limit).Select(run => level.CountStars(run.Points + Bonus(limit, run.Turns)))];
        IEnumerable<int> winsByStars = Enumerable.Range(0, 4).Select(count => stars.Count(count.Equals));
        return
        [
            $"Won {stars.Length} of {Tries} in {limit} turns; with 0 to 3 stars: {string.Join(' ', winsByStars)}",
            $"Turns needed, and points before those for turns left: {string.Join(' ', clearances.Order().Select(run => $"{run.Turns}:{run.Points}"))}",
            $"Turns whose glowing pocket could not be chosen by sight: {BlindChoices() - blindBefore}",
            $"Three stars with a steady hand: {perfect} of 20"
        ];

        int BlindChoices() => match.Game.Errors.Count(static line => line.StartsWith(NoPocketInSight));
        static int Bonus(int limit, int turns) => Math.Max(0, limit - turns) * PointsForATurnLeft;
    }

    /// <summary>The first shot, and how wide the gap is through which it does as well.</summary>
    private static string DescribeOpening(PlayedMatch match, LevelSettings level)
    {
        Start(match, level);
        Stroke stroke = new ShotFinder(new Random(0), ShakingHand).Find().Stroke;
        ImaginedTable table = new();
        int pots = table.Try(stroke).Pots;
        return $"Opens at {stroke.Degrees:0.0}° with force {stroke.Force} and top spin {stroke.TopSpin}: pots {pots}, forgives {Gap(0.1f) + Gap(-0.1f):0.0}°";

        float Gap(float step) => MathF.Abs(step) * Enumerable.Range(1, 100)
            .TakeWhile(i => table.Try(stroke.Turned(i * step)) is { LosesCueBall: false } outcome && outcome.Pots >= pots).Count();
    }

    /// <summary>Those of some tries with a steady hand that earn three stars. Each is played only when it is asked for.</summary>
    private static IEnumerable<int> ThreeStarTries(PlayedMatch match, LevelSettings level, int count) => Enumerable.Range(0, count)
        .Where(seed => Wins(match, level, new(new Random(seed), SteadyHand)) && level.CountStars(Shared.CurrentScore.Value) == 3);

    private static bool Wins(PlayedMatch match, LevelSettings level, ShotFinder player)
    {
        Start(match, level);
        while (State == MatchState.Ongoing && Shared.CurrentTurn.Value <= 2 * ManyTurns)
        {
            Stroke stroke = player.Play(player.Find());
            match.Shoot(Shared.CueBall.Value.Position + stroke.Direction * 100, stroke.Force, new(0, stroke.TopSpin), secondsAFrame: 0.25);
        }
        return State == MatchState.Won;
    }

    private static void Start(PlayedMatch match, LevelSettings level)
    {
        // Those who fail often get more turns, and those who have come far find rewards in the pockets.
        Library.Get<IntVariable>("FailsCounter").ResetVariable();
        Library.Get<IntVariable>("MaximumUnlockedLevel").Value = 1;
        match.Start(level.Name);
    }
}
