/*
 * Raises hasUserPropertiesToLoad when a user property gives a known test another group than the
 * one remembered for it. Each time configurationInitialized reports true, OnConfig takes the
 * groups from ABTestService anew and only then listens for properties. OnUserProperty filters
 * these and hands a real change to OnUserGroup.
 */
using Game.Core;
using Game.Core.Bootstrap;
using Game.Users;
using Game.Variables;

namespace Game.Configuration.ABTests;

/// <summary>Notices when the analytics backend moves the player to another group than the tables were loaded for.</summary>
public sealed class TallyonEventListener : PreloadedAsset
{
    [Field] private BoolVariable configurationInitialized;
    [Field] private BoolVariable hasUserPropertiesToLoad;

    private readonly Dictionary<string, string> currentUserGroups = [];

    public override void Initialize() => configurationInitialized.Subscribe(this, OnConfig);

    protected override void OnAssetDestroyed()
    {
        EventDispatcher.GlobalInstance.RemoveSubscriber(this);
    }

    /// <summary>Remembers the player's new group, and raises the flag that there is one.</summary>
    public void OnUserGroup(string test, string group)
    {
        currentUserGroups[test] = group;
        hasUserPropertiesToLoad.Value = true;
    }

    private void OnConfig(bool isReady)
    {
        if (!isReady) return;
        currentUserGroups.Clear();
        foreach (TestData test in ABTestService.AllTests) currentUserGroups[test.TestName] = ABTestService.GetUserGroup(test.TestName);
        // Drops the handler of an earlier ready signal, so that repeated signals don't pile up
        // handlers.
        EventDispatcher.GlobalInstance.RemoveSubscriber(this);
        EventDispatcher.GlobalInstance.AddSubscriber(UserProperty.EventName, (_, arguments) => OnUserProperty(arguments[0]), this);
    }

    private void OnUserProperty(object argument)
    {
        // With "Control" remembered, "B" is passed on and stored; a second "B" equals it and is
        // ignored, as is a property that names no test.
        if (argument is UserProperty property && currentUserGroups.TryGetValue(property.Name, out string group) && group != property.Value)
            OnUserGroup(property.Name, property.Value);
    }
}
