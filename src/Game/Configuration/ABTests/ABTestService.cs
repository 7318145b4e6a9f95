using Game.Core;

namespace Game.Configuration.ABTests;

/// <summary>Knows which group of which A/B test the player is in.</summary>
public interface IABTestService
{
    IReadOnlyCollection<TestData> AllTests { get; }
    /// <summary>The tests for which the player has a group.</summary>
    IReadOnlyCollection<string> ActiveTestNames { get; }
    /// <summary>Has the tests change the tables from now on. Call it before they are loaded.</summary>
    void RegisterConfigurationABTestPlugin();
    void SetUserGroups(params IReadOnlyList<(string Test, string Group)> groups);
    /// <summary>The player's group, "Control" when there is none.</summary>
    string GetUserGroup(string test);
}

/// <summary>The current A/B test service.</summary>
public static class ABTestService
{
    public static IABTestService Implementation
    {
        get => ServiceProvider<IABTestService, DefaultABTestServiceImplementation>.Implementation;
        set => ServiceProvider<IABTestService, DefaultABTestServiceImplementation>.Implementation = value;
    }

    public static IReadOnlyCollection<TestData> AllTests => Implementation.AllTests;
    public static IReadOnlyCollection<string> ActiveTestNames => Implementation.ActiveTestNames;
    public static void RegisterConfigurationABTestPlugin() => Implementation.RegisterConfigurationABTestPlugin();
    public static void SetUserGroups(params IReadOnlyList<(string Test, string Group)> groups) => Implementation.SetUserGroups(groups);
    public static string GetUserGroup(string test) => Implementation.GetUserGroup(test);
}
