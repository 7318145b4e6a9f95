/*
 * Checks the game's own tables and the checker itself. TableCheck goes through the tables of four
 * environments and must find nothing; the production tables must then have a row for each loaded
 * observer. Last, TableCheck gets small files full of mistakes and must name them all, in order.
 */
using Engine.Objects;
using Game.Configuration;
using Xunit;

namespace Game.Tests.Configuration;

public class ContentTests
{
    [Theory]
    [InlineData(Environments.Development)]
    [InlineData(Environments.Test)]
    [InlineData(Environments.Staging)]
    [InlineData(Environments.Production)]
    public void AllTablesAreSound(Environments environment)
    {
        using PlayedGame game = new();

        Assert.Empty(TableCheck.Run(new AddressablesConfigurationReader(environment), TableRuntimeInfo.AllTables));
    }

    [Fact]
    public void EveryRowThatAssetsFollowIsThere()
    {
        using PlayedGame game = new();
        // The tables have to be set up before the observers are asked for their rows.
        ConfigurationService.Setup(new JsonConfigurationLoader(new AddressablesConfigurationReader(Environments.Production)));

        IReadOnlyList<IEntityObserver> observers = Loaded.All<IEntityObserver>();

        // Assert.All passes on an empty list, so an empty one is ruled out first.
        Assert.NotEmpty(observers);
        // The row type differs from observer to observer, so Entity is read by reflection.
        Assert.All(observers, static observer => Assert.NotNull(observer.GetType().GetProperty("Entity").GetValue(observer)));
    }

    [Fact]
    public void TheCheckNamesEveryMistake()
    {
        // The misspelt "strenght" is meant: it gives two mistakes, a missing column and an unknown
        // one. Relics has no file at all.
        ConfigurationFiles files = new()
        {
            ["table_teas.json"] = """
                [
                  { "key": "mint", "price": "five", "strength": 1 },
                  { "key": "mint", "price": 2, "strenght": 1 }
                ]
                """,
            ["table_cups.json"] = """[ { "id": 1, "tea_key": "sage" } ]""",
            ["table_+abtest+teas.json"] = """
                [
                  { "test": "a", "column": "strength", "pk": { "key": "mint" }, "group_values": { "Control": 3 } },
                  { "test": "a", "column": "colour", "pk": { "key": "mint" }, "group_values": {} },
                  { "test": "a", "column": "price", "pk": { "key": "rose" }, "group_values": {} }
                ]
                """,
        };

        string[] found = [.. TableCheck.Run(files, typeof(Teas), typeof(Cups), typeof(Relics))];

        // The order counts. Rows of all tables are read first, so the missing relics file comes
        // before the tests of teas; references and tests follow table by table, which puts the
        // lost "sage" of cups last.
        Assert.Equal(
            [
                "table_teas.json:2: \"price\": \"five\" is not a whole number from -2147483648 to 2147483647.",
                "table_teas.json:3: \"strength\": is missing",
                "table_teas.json:3: \"strenght\": is no column of this table",
                "table_teas.json:3: \"key\": The key \"mint\" is there twice.",
                "table_relics.json is missing.",
                "table_+abtest+teas.json:2: \"strength\": is 1 in the table itself; the control group has to have the same",
                "table_+abtest+teas.json:3: \"colour\": is no column of this table",
                "table_+abtest+teas.json:4: \"price\": is to change in a row that isn't there",
                "table_cups.json:1: \"tea_key\": names \"sage\", which Teas doesn't have",
            ],
            found);
    }
}
