/*
 * Lets the debug menu put the player into a test group and report the groups. The root node makes
 * a page for each test name, the page offers a command for each group, and that command sets the
 * group through ABTestService and logs it. ChangeABTestCommand does the same for one test and
 * group fixed in content. The two printing commands read the current groups from ABTestService
 * whenever they run.
 */
using Game.Configuration.ABTests;
using Game.DebugTools.Menu;
using Game.Variables;
using Game.Variables.Commands;

namespace Game.DebugTools.Commands;

/// <summary>Puts the player into a group as the server would: analytics hear of it.</summary>
public sealed class ChangeABTestCommand : Command
{
    [Field] private TallyonEventListener listener;
    [Field] private PrintABTestGroups printABTestGroups;
    [Field] private string testName = "", groupName = "";

    public override string Description => $"Set {testName} to {groupName}";

    public override void Execute()
    {
        // The group is set first, because the printing at the end reads it back from
        // ABTestService.
        ABTestService.SetUserGroups((testName, groupName));
        listener.OnUserGroup(testName, groupName);
        printABTestGroups.Execute();
    }
}

/// <summary>One page for each test.</summary>
public sealed class SetUserABTestGroupRootCommandNode : CommandNode
{
    [Field] private SetUserABTestGroupCommandNode setUserABTestGroupCommandNode;

    /// <summary>
    /// Nodes builds its list at every read; keeping the pages by test name gives the menu the same
    /// page each time instead of a new copy.
    /// </summary>
    private readonly Dictionary<string, CommandNode> pages = [];

    public override string Description => "Set ABTest Group";
    public override IReadOnlyList<CommandNode> Nodes => [.. ABTests.ByName.Select(test => PageOf(test.TestName))];

    private CommandNode PageOf(string testName)
    {
        if (pages.TryGetValue(testName, out CommandNode known)) return known;
        SetUserABTestGroupCommandNode page = Copy(setUserABTestGroupCommandNode);
        page.TestName = testName;
        page.SetParent(this);
        return pages[testName] = page;
    }
}

/// <summary>One button for each group of a test.</summary>
public sealed class SetUserABTestGroupCommandNode : GeneratedCommandNode<SetUserABTestGroupCommand, string>
{
    public string TestName { get; set; }

    public override string Description => TestName;

    /// <summary>
    /// ByName leaves one entry for the test, so the groups offered are the keys of that entry
    /// alone.
    /// </summary>
    protected override IEnumerable<string> Values => ABTests.ByName.Where(test => test.TestName == TestName).SelectMany(static test => test.GroupValues.Keys);

    protected override void Prepare(SetUserABTestGroupCommand copy, string value) => (copy.TestName, copy.GroupName) = (TestName, value);
}

public sealed class SetUserABTestGroupCommand : Command
{
    [Field] private StringVariable logVariable;

    public string TestName { get; set; }
    public string GroupName { get; set; }

    public override string Description => GroupName;

    public override void Execute()
    {
        // Unlike ChangeABTestCommand, this does not tell the event listener.
        ABTestService.SetUserGroups((TestName, GroupName));
        logVariable.Value += $"AB Test '{TestName}' set to '{GroupName}'\n";
    }
}

public sealed class PrintABTestGroups : Command
{
    [Field] private StringVariable debugLog;

    /// <summary>
    /// Replaces the whole log, whereas ListUserABTestGroupsCommand adds to it and leaves out tests
    /// that are not active.
    /// </summary>
    public override void Execute() =>
        debugLog.Value = string.Concat(ABTests.ByName.Select(static test => $"{test.TestName} : {ABTestService.GetUserGroup(test.TestName)}"));
}

public sealed class ListUserABTestGroupsCommand : Command
{
    [Field] private StringVariable logVariable;

    public override void Execute() => logVariable.Value +=
        "\nAB Test Groups\n" + string.Concat(ABTests.ByName.Where(static test => ABTestService.ActiveTestNames.Contains(test.TestName)).Select(Describe));

    /// <summary>
    /// The player's own group is green: with groups A and B and the player in B, A is plain and B
    /// coloured, each on its own line.
    /// </summary>
    private static string Describe(TestData test) => $"\n<color=yellow>{test.TestName}</color> : " + string.Concat(
        test.GroupValues.Keys.Select(group => group == ABTestService.GetUserGroup(test.TestName) ? $"<color=green>{group}</color>\n" : $"{group}\n"));
}

internal static class ABTests
{
    /// <summary>Each test once, however many columns it changes.</summary>
    public static IEnumerable<TestData> ByName => ABTestService.AllTests.DistinctBy(static test => test.TestName);
}
