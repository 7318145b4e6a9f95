/*
 * Builds a small world of tours, cities and levels from JSON in memory and checks how levels are
 * numbered through it and how questions about cities and tours are answered from those numbers.
 * Numbers start at 0 and run on across city and tour borders, and they have to be assigned before
 * they are read. A second test checks the error for a level name that has no file.
 */
using Engine.Content;
using Engine.Tests;
using Game.Levels;
using Xunit;

namespace Game.Tests.Levels;

public class WorldLayoutTests
{
    /// <summary>
    /// The cities hold 3, 2 and 4 levels, so they begin at numbers 0, 3 and 5. Each level's name
    /// carries the number it should get.
    /// </summary>
    private const string World = """
        [{ "type": "WorldLayoutData", "name": "World", "tours": ["@Tour1", "@Tour2"] },
         { "type": "TourLayout", "name": "Tour1", "cities": ["@Port", "@Mere"] }, { "type": "TourLayout", "name": "Tour2", "cities": ["@Gate"] },
         { "type": "CityLayout", "name": "Port", "levels": ["L0", "L1", "L2"] }, { "type": "CityLayout", "name": "Mere", "levels": ["L3", "L4"] },
         { "type": "CityLayout", "name": "Gate", "levels": ["L5", "L6", "L7", "L8"] }]
        """;

    [Fact]
    public void LevelsCountThroughTheWholeWorld()
    {
        using TestRun run =
            new([("assets/world.json", World), .. Enumerable.Range(0, 9).Select(i => ($"levels/L{i}.json", """{ "settings": {}, "layout": {} }"""))]);
        WorldLayoutData world = Library.Get<WorldLayoutData>("World");
        world.AssignLevelNumbers();
        TourLayout first = world.Tours[0], second = world.Tours[1];
        Assert.Equal([5, 6, 7, 8], second.Cities[0].Levels.Select(level => level.LevelNumber));
        Assert.Equal((0, 5), (world.CalculateFirstLevelNumber(first), world.CalculateFirstLevelNumber(second)));
        Assert.Equal([0, 3, 5], Enumerable.Range(0, 9).Where(number => world.IsFirstCityLevel(number, out _)));
        Assert.Equal([0, 1, 2], new[] { first.Cities[0], first.Cities[1], second.Cities[0] }.Select(world.GetCityId));

        // A city is completed once the number reaches the start of the next: 2 gives none, 3 and 4
        // give Port, 5 adds Mere, and 9 is past the last level, so all three.
        Assert.Equal([0, 1, 1, 2, 3], new[] { 2, 3, 4, 5, 9 }.Select(world.CalculateNumberOfCitiesCompleted));
        // With 2, Mere is still locked and its first level is 3. From 3 on the first tour has no
        // locked city, which is told by -1.
        Assert.Equal([3, -1, -1], new[] { 2, 3, 9 }.Select(unlocked => world.GetFirstLevelLockedCity(unlocked, first)));

        // A number beyond the nine levels leads to the last level and its tour instead of failing.
        Assert.Equal("L8", world.GetLevel(99).Name);
        Assert.True(world.TryFindTourWithLevel(99, out TourLayout last));
        Assert.Same(second, last);
        Assert.Same(second, world.GetNextTour(first));
        Assert.Null(world.GetNextTour(second));
        Assert.Null(world.GetPreviousTour(first));
        Assert.Empty(run.Errors);
    }

    [Fact]
    public void AMisspelledLevelIsTold()
    {
        using TestRun run = new(("assets/world.json", """{ "type": "CityLayout", "name": "Port", "levels": ["Nowhere"] }"""));
        // Exactly one error may be logged, so the same mistake must not be told twice.
        Assert.Contains("There is no level \"Nowhere\"", Assert.Single(run.Errors));
    }
}
