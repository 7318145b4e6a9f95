/*
 * Tests single tables without ConfigurationService. Read passes a text through JsonDataParser into
 * a fresh Teas, so faults reach the test directly as ContentException. The theories cover
 * conversion to column types, the wording of mistakes and files without a list; the last test
 * changes values in rows added by hand.
 */
using Engine.Content;
using Game.Configuration;
using Xunit;

namespace Game.Tests.Configuration;

public class TableTests
{
    /// <summary>
    /// Halves go to the even neighbour: 2.5 becomes 2 and 3.5 becomes 4. An unknown column such as
    /// "sugar" is passed over.
    /// </summary>
    [Theory]
    [InlineData("""{ "price": 2.5 }""", 2)]
    [InlineData("""{ "price": 3.5 }""", 4)]
    [InlineData("""{ "price": "12" }""", 12)]
    [InlineData("""{ "strength": 3 }""", 3f)]
    [InlineData("""{ "isHot": 1 }""", true)]
    [InlineData("""{ "note": null }""", null)]
    [InlineData("""{ "sugar": 2 }""", null)]
    public void ValuesTakeTheTypeOfTheirColumn(string row, object expected)
    {
        // Puts a key in front, as a row needs one: { "price": 2.5 } becomes { "key": "mint",
        // "price": 2.5 }. Other missing columns are no fault here, though TableCheck reports them.
        Teas teas = Read("[" + row.Replace("{ ", "{ \"key\": \"mint\", ") + "]");

        Tea mint = teas["mint"];
        // The expected value has to match one of the four in type as well, so 3f can only be the
        // strength.
        Assert.Contains(expected, new object[] { mint.Price, mint.Strength, mint.IsHot, mint.Note });
    }

    /// <summary>
    /// 3000000000 is above the largest int, 2147483647, and the last text lacks its closing brace.
    /// </summary>
    [Theory]
    [InlineData("""{ "key": "mint", "price": 3000000000 }""", "table_teas.json:1: column \"price\": 3000000000 is not a whole number")]
    [InlineData("""{ "key": "mint", "price": null }""", "column \"price\": null is not")]
    [InlineData("""{ "key": "mint", "note": 42 }""", "column \"note\": 42 is not a text")]
    [InlineData("""{ "price": 1 }""", "no key")]
    [InlineData("""{ "key": "mint" }, { "key": "mint" }""", "\"mint\" is there twice")]
    [InlineData("7", "has to be a record")]
    [InlineData("""{ "key": "mint" """, "table_teas.json:1")]
    public void MistakesSayWhereTheyAre(string rows, string message)
    {
        ContentException fault = Assert.Throws<ContentException>(() => Read($"[{rows}]"));

        Assert.Contains(message, fault.Message);
    }

    [Theory]
    [InlineData(null)]
    [InlineData("")]
    [InlineData("{}")]
    public void WithoutAListTheTableIsEmpty(string file) => Assert.Empty(Read(file));

    [Fact]
    public void AValueChangesInItsRow()
    {
        Cups cups = new();
        Cup twelve = Add(cups, 12);
        Orders orders = new();
        // The key columns are found by name, so guest may come before cup.
        Order first = Add(orders, orders.ParsePrimaryKey(new Dictionary<string, object> { ["guest"] = "Ida", ["cup"] = 3 }));

        // A long finds the int key. The next two calls, with a key that is no number and an
        // unknown column, change nothing and don't throw.
        cups.ReplaceValue(12L, "tea_key", "mint");
        cups.ReplaceValue("abc", "tea_key", "sage");
        cups.ReplaceValue(12, "colour", "blue");
        orders.ReplaceValue(new Orders.Key(3, "Ida"), "amount", 2);

        Assert.Equal("mint", twelve.TeaKey);
        Assert.Equal(2, first.Amount);
        // Unlike "abc", 13 is a proper key, and having no row for it is an error.
        Assert.Throws<KeyNotFoundException>(() => cups.ReplaceValue(13, "tea_key", "mint"));
        Assert.Throws<ArgumentException>(() => cups.ParsePrimaryKey(new Dictionary<string, object>()));

        static T Add<K, T>(Table<K, T> table, object key) where T : class, new()
        {
            object row = table.CreateEntity();
            table.AddEntity(key, row);
            return (T)row;
        }
    }

    private static Teas Read(string file)
    {
        Teas teas = [];
        ConfigurationFiles files = [];
        // Null stands for a file that isn't there, unlike an empty text.
        if (file != null) files["table_teas.json"] = file;
        JsonDataParser.InjectData(teas, TableRuntimeInfo.GetTableRuntimeFromType(typeof(Teas)).Schema, files);
        return teas;
    }
}
