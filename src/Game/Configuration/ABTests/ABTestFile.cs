/*
 * Turns a table's A/B test file into TestData for ABTestConfigurationPlugin, which gets the file
 * name from NameFor, calls Read and then applies each test. Problems go into the caller's list of
 * faults, so one bad entry does not cost the others.
 */
using Engine.Content;

namespace Game.Configuration.ABTests;

/// <summary>Reads the file beside a table's own that says which test changes which value.</summary>
internal static class ABTestFile
{
    public static string NameFor(TableSchemaAttribute schema) => $"table_+abtest+{schema.TableName}.json";

    /// <summary>The tests of a table. Entries that make no sense are left out and described in <paramref name="faults"/>.</summary>
    public static List<TestData> Read(ITable table, string fileName, IFileReader reader, List<string> faults)
    {
        List<TestData> tests = [];
        // A table without tests is normal: no file means an empty list and no fault.
        if (!reader.FileExists(fileName)) return tests;
        try
        {
            ContentNode entries = ContentNode.Parse(fileName, reader.ReadFileAsText(fileName));
            if (entries.Kind != NodeKind.List) faults.Add($"{entries.Place}: a list of tests is expected here.");
            foreach (ContentNode entry in entries.Items)
            {
                if (ReadEntry(entry, table) is { } test) tests.Add(test);
                else faults.Add($"{entry.Place}: a test needs the texts \"test\" and \"column\" and the records \"group_values\" and \"pk\".");
            }
        }
        catch (ContentException fault)
        {
            // A ContentException ends the reading, but the tests gathered before it are still
            // returned.
            faults.Add(fault.Message);
        }
        return tests;
    }

    /// <summary>
    /// Gives null unless all four members are present and of the right kind; Read then reports the
    /// entry's place.
    /// </summary>
    private static TestData ReadEntry(ContentNode entry, ITable table) =>
        entry["test"] is { Kind: NodeKind.Text } test
        && entry["column"] is { Kind: NodeKind.Text } column
        && entry["group_values"] is { Kind: NodeKind.Record } groupValues
        && entry["pk"] is { Kind: NodeKind.Record } key
            ? new(test.Text, column.Text, PlainValue.Members(groupValues), PlainValue.Members(key), table) { Place = entry.Place }
            : null;
}
