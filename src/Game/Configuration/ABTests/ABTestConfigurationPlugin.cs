using Engine.Content;

namespace Game.Configuration.ABTests;

/// <summary>Writes the values of the player's groups into the tables, when they are loaded and when a group changes.</summary>
public sealed class ABTestConfigurationPlugin : IConfigurationPlugin
{
    private readonly OrderedDictionary<Type, List<TestData>> testsByTable = [];

    /// <summary>Every test once, by name, in the order in which the tables were loaded.</summary>
    public IReadOnlyCollection<TestData> GetAllTests()
    {
        lock (testsByTable) return [.. testsByTable.Values.SelectMany(tests => tests).DistinctBy(test => test.TestName)];
    }

    public void OnProcessedTable(ITable table, TableRuntimeInfo info, IFileReader reader)
    {
        List<string> faults = [];
        string fileName = ABTestFile.NameFor(info.Schema);
        List<TestData> tests = ABTestFile.Read(table, fileName, reader, faults);
        foreach (TestData test in tests) Apply(test, faults);
        if (faults.Count > 0 && reader.PassOver(fileName, string.Join(" ", faults)))
        {
            OnProcessedTable(table, info, reader);
            return;
        }
        if (tests.Count > 0)
        {
            lock (testsByTable) testsByTable[info.TableType] = tests;
        }
        if (faults.Count > 0) throw new ContentException(string.Join(" ", faults));
    }

    public void OnTablesCacheClear()
    {
        lock (testsByTable) testsByTable.Clear();
    }

    /// <summary>Brings the values that a test governs in line with the player's group.</summary>
    public void ReplaceValuesForTest(string testName)
    {
        List<TestData> tests;
        lock (testsByTable) tests = [.. testsByTable.Values.SelectMany(ofTable => ofTable).Where(test => test.TestName == testName)];
        if (tests.Count == 0) return;

        List<string> faults = [];
        foreach (TestData test in tests) Apply(test, faults);
        foreach (string fault in faults) Log.Error(fault);
        foreach (IConfigurationPlugin plugin in ConfigurationService.Plugins) plugin.OnTableDataModified();
    }

    /// <summary>A group that the test has no value for leaves the row as it is.</summary>
    private static void Apply(TestData test, List<string> faults)
    {
        string group = ABTestService.GetUserGroup(test.TestName);
        if (!test.GroupValues.TryGetValue(group, out object value)) return;
        try
        {
            ConfigurationService.ReplaceValueInTable(test.Table.GetType(), test.Table.ParsePrimaryKey(test.PK), test.ColumnName, value, batchMode: true);
        }
        catch (Exception fault) when (fault is InvalidCastException or KeyNotFoundException or ArgumentException)
        {
            faults.Add($"{test.Place}: A/B test \"{test.TestName}\", column \"{test.ColumnName}\", group \"{group}\": {fault.Message}");
        }
    }
}
