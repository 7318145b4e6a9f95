/*
 * Checks that A/B tests put the values of the player's group into table rows, that mistakes in
 * them are reported, and that a new group asks for a reload. The constructor sets up
 * ConfigurationService with files from memory, then adds the A/B test plugin and this class, which
 * counts modifications. Groups are then set directly or learnt through published user properties.
 */
using Engine.Tests;
using Game.Configuration;
using Game.Configuration.ABTests;
using Game.Core;
using Game.Users;
using Game.Variables;
using Xunit;

namespace Game.Tests.Configuration;

public sealed class ABTestTests : IDisposable, IConfigurationPlugin
{
    private readonly TestRun game = new(("assets/listener.json", """
        [
          { "type": "BoolVariable", "name": "ConfigurationInitialized" },
          { "type": "BoolVariable", "name": "HasUserPropertiesToLoad" },
          { "type": "TallyonEventListener", "name": "Listener", "configurationInitialized": "@ConfigurationInitialized",
            "hasUserPropertiesToLoad": "@HasUserPropertiesToLoad" }
        ]
        """));
    /// <summary>
    /// The teas tests hold two mistakes on purpose: an entry without row or values, and a text for
    /// the whole number in price.
    /// </summary>
    private readonly ConfigurationFiles files = new()
    {
        ["table_teas.json"] = """[ { "key": "mint", "strength": 1 } ]""",
        ["table_orders.json"] = """[ { "cup": 3, "guest": "Ida", "amount": 1 } ]""",
        ["table_+abtest+teas.json"] = """
            [
              { "test": "Brew", "column": "strength", "pk": { "key": "mint" }, "group_values": { "Control": 1.5, "Mild": 0.8 } },
              { "test": "Brew", "column": "strength" },
              { "test": "Price", "column": "price", "pk": { "key": "mint" }, "group_values": { "Control": "a lot", "Cheap": 1 } }
            ]
            """,
        ["table_+abtest+orders.json"] = """[ { "test": "Brew", "column": "amount", "pk": { "cup": 3, "guest": "Ida" }, "group_values": { "Mild": 2 } } ]""",
    };
    private int changes;

    public ABTestTests()
    {
        // Both plugins are added before a test first asks for a table, so they are there when it
        // is read.
        ConfigurationService.Setup(new JsonConfigurationLoader(files));
        ABTestService.RegisterConfigurationABTestPlugin();
        ConfigurationService.AddPlugin(this);
    }

    void IConfigurationPlugin.OnTableDataModified() => changes++;

    [Fact]
    public void TheRowsHaveTheValuesOfThePlayersGroup()
    {
        Tea mint = ConfigurationService.Get<Teas>()["mint"];
        Order order = ConfigurationService.Get<Orders>()[new(3, "Ida")];
        // The Control value 1.5 replaces the 1 of the table, while the test on orders names no
        // Control and leaves the amount at 1.
        Assert.Equal((1.5f, 1), (mint.Strength, order.Amount));

        ABTestService.SetUserGroups(("Brew", "Mild"));
        // The same row objects show the new values, and two changed tables count as one
        // modification.
        Assert.Equal((0.8f, 2, 1), (mint.Strength, order.Amount, changes));

        ABTestService.SetUserGroups(("Brew", "Unheard of"));
        // An unknown group leaves the values of the former one.
        Assert.Equal(0.8f, mint.Strength);

        ((DefaultABTestServiceImplementation)ABTestService.Implementation).RemoveUserFromTests("Brew");
        Assert.Equal((1.5f, "Control"), (mint.Strength, ABTestService.GetUserGroup("Brew")));
        Assert.Equal(["Brew", "Price"], ABTestService.AllTests.Select(static test => test.TestName));
    }

    [Fact]
    public void AMistakeInATestIsToldAndHarmsNothingElse()
    {
        Assert.Equal(1.5f, ConfigurationService.Get<Teas>()["mint"].Strength);
        Assert.Contains(game.Errors, static error => error.Contains("table_+abtest+teas.json:3") && error.Contains("\"a lot\" is not a whole number"));
    }

    [Fact]
    public void OnlyANewGroupOfAKnownTestAsksForAReload()
    {
        BoolVariable reload = Engine.Content.Library.Get<BoolVariable>("HasUserPropertiesToLoad");
        Engine.Content.Library.Get<TallyonEventListener>("Listener").Initialize();
        // Teas is read before the listener learns that the configuration is ready, so that Brew is
        // a known test by then.
        ConfigurationService.Get<Teas>();
        Engine.Content.Library.Get<BoolVariable>("ConfigurationInitialized").Value = true;

        Learn("Shoe size", "44");
        Learn("Brew", "Control");
        // "Shoe size" is no test, and Control is the group the player has anyway, so neither asks
        // for a reload.
        Assert.False(reload.Value);
        Learn("Brew", "Mild");
        Assert.True(reload.Value);

        static void Learn(string name, string value) => EventDispatcher.GlobalInstance.Publish(UserProperty.EventName, [new UserProperty(name, value)]);
    }

    public void Dispose() => game.Dispose();
}
