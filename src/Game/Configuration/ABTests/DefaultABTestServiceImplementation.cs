/*
 * Holds the player's group for each A/B test and passes changes on to the plugin that adjusts the
 * configuration tables. SetUserGroups and RemoveUserFromTests first change activeTests, then have
 * the plugin replace that test's values; until RegisterConfigurationABTestPlugin has run, they
 * change only the groups. GetUserGroup answers from the same dictionary.
 */
using System.Collections.Concurrent;
using Game.Core;

namespace Game.Configuration.ABTests;

/// <summary>Keeps the player's groups for the run. The analytics backend tells them anew at each start.</summary>
public sealed class DefaultABTestServiceImplementation : DataAsset, IABTestService, IServiceImplementation
{
    private const string DefaultGroup = "Control";

    private readonly ConcurrentDictionary<string, string> activeTests = new(); // Workers read it while they load tables.
    private ABTestConfigurationPlugin plugin;

    public IReadOnlyCollection<TestData> AllTests => plugin?.GetAllTests() ?? [];
    public IReadOnlyCollection<string> ActiveTestNames => [.. activeTests.Keys];

    public void RegisterConfigurationABTestPlugin()
    {
        // AddPlugin appends without looking for duplicates, so a repeated call has to end here.
        if (plugin != null) return;
        plugin = new();
        ConfigurationService.AddPlugin(plugin);
    }

    public void SetUserGroups(params IReadOnlyList<(string Test, string Group)> groups)
    {
        foreach ((string test, string group) in groups)
        {
            // Stored first, so that GetUserGroup already gives the new group while the plugin
            // replaces values.
            activeTests[test] = group;
            plugin?.ReplaceValuesForTest(test);
        }
    }

    public void RemoveUserFromTests(params IReadOnlyList<string> tests)
    {
        foreach (string test in tests)
        {
            activeTests.TryRemove(test, out _);
            plugin?.ReplaceValuesForTest(test);
        }
    }

    /// <summary>
    /// A test without an entry, whether never set or removed again, gives "Control".
    /// </summary>
    public string GetUserGroup(string test) => activeTests.GetValueOrDefault(test, DefaultGroup);

    public void SetSelfAsImplementation() => ABTestService.Implementation = this;
    public void OnSetAsImplementation(object previousImplementation) { }

    public void OnRemovedAsImplementation()
    {
        if (plugin != null) ConfigurationService.Remove(plugin);
    }
}
