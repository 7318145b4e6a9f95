/*
 * Tests the state machine against small sets of states written as JSON inside each test. Start
 * must come first: it builds the run from that JSON and subscribes to the events of the states,
 * which then write lines such as "Low OnEnter" into one shared list. The tests enter and exit
 * states through State and Enter, and compare the list to prove the order of events as well as the
 * outcome. Where loading or a change of scene takes time, they let frames pass before they look.
 */
using System.Reflection;
using System.Text.Json.Nodes;
using Engine.Content;
using Engine.Interface;
using Engine.Objects;
using Engine.Scenes;
using Engine.Tests;
using Game.States;
using Xunit;

namespace Game.Tests.States;

public sealed class StateMachineTests : IDisposable
{
    /// <summary>
    /// Filled in the order in which callbacks run. Tests clear it after their preparations, so that
    /// only the events of the step under test are compared.
    /// </summary>
    private readonly List<string> heard = [];
    /// <summary>
    /// Null until Start is called. The test that uses a whole game never calls it, so Dispose has
    /// to allow for null.
    /// </summary>
    private TestRun run;

    [Fact]
    public void AStateComesInFrontOfTheOthersAndGivesWayAgain()
    {
        Start("""{ "Low": {}, "High": {} }""");
        Enter("Low");
        StateMachine.SubscribeToTransition("Low", "High", () => heard.Add("from Low to High"));
        Enter("High");
        State("High").Exit();
        // The state below regains the foreground before the one above reports its exit, and the
        // transition callback runs only after the entered state's own OnEnter.
        Assert.Equal(["Low OnEnter", "Low OnEnterBackground", "High OnEnter", "from Low to High", "Low OnEnterForeground", "High OnExit"], heard);
    }

    [Fact]
    public void AFullscreenStateHidesWhatItCoversUntilItGoes()
    {
        Start("""
            { "Map": { "fullscreen": true, "managedActiveState": true }, "Menu": { "managedActiveState": true }, "Shop": { "fullscreen": true }, "Offer": {} }
            """);
        SceneObject map = Show("Map"), menu = Show("Menu");
        foreach (string name in new[] { "Map", "Menu", "Shop", "Offer" }) Enter(name);
        // Shop is fullscreen and covers both, so both objects must be off; either one left active
        // fails the check.
        Assert.False(map.IsActive || menu.IsActive);
        heard.Clear();
        State("Offer").Exit();
        Assert.Equal(["Shop OnEnterForeground", "Offer OnExit"], heard);
        State("Shop").Exit();
        // The first two entries were checked above. Menu is not fullscreen, so Shop's exit
        // uncovers Map as well, from the top downwards.
        Assert.Equal(["Menu OnEnterForeground", "Map OnEnterForeground", "Shop OnExit"], heard[2..]);
        Assert.True(map.IsActive && menu.IsActive);
        State("Menu").Exit();
        Assert.False(menu.IsActive);
        Enter("Menu");
        Assert.True(menu.IsActive);
    }

    [Fact]
    public void ControlsBelowRestWhileAStateIsInFront()
    {
        Start("""{ "Low": {}, "Hint": { "disablesBackgroundInput": false }, "High": {} }""");
        // The button hangs below Low's object, so it is Low's place in the stack that decides
        // whether it can be used.
        Button button = SceneObject.CreateWith<UIRect>("Button", Show("Low").Transform).AddComponent<Button>();
        Enter("Low");
        Enter("Hint");
        Assert.True(button.IsUsable);
        Enter("High");
        Assert.False(button.IsUsable);
        State("High").Exit();
        Assert.True(button.IsUsable);
    }

    [Fact]
    public void ARootStateClosesAllOthersAndWaitsForThoseWithAWayOfTheirOwn()
    {
        Start("""{ "Low": {}, "Slow": {}, "Root": { "root": true } }""");
        // A registered exit behaviour takes the place of the immediate exit: Slow is told to go
        // but stays open until Exit is called with customExit.
        State("Slow").RegisterCustomExitBehaviour(() => heard.Add("Slow begins to go"));
        State("Slow").OnStateExitEvent += () => heard.Add("Slow is gone");
        Enter("Low");
        Enter("Slow");
        heard.Clear();
        Enter("Root");
        // Low closes at once, while Slow has no OnExit here because it is still on its way out.
        // Root's OnEnter comes last, after its own OnEnterForeground.
        Assert.Equal(["Slow begins to go", "Root OnEnterForeground", "Slow OnEnterForeground", "Low OnExit", "Root OnEnter"], heard);
        Assert.True(State("Slow").IsOpen);
        State("Slow").Exit(customExit: true);
        Assert.Equal(["Root"], StateMachine.Instance.OpenStates.Select(state => state.Name));
        Assert.Equal("Slow is gone", heard[^1]);
    }

    [Fact]
    public void AStateWithRequirementsWaitsForItsTurn()
    {
        Start("""
            { "Busy": {}, "Never": { "requirements": { "parentStates": ["@Missing"], "parentStatesCheck": "IsAllOfRequiredStatesOpen" } }, "Missing": {},
              "Patient": { "requirements": { "parentStates": ["@Busy"], "parentStatesCheck": "NoneOfTheStatesAreOpen" } } }
            """);
        Enter("Busy");
        // Each call must return false for the next to be tried: Never lacks Missing, Patient is
        // barred by Busy, and Busy is open already.
        Assert.False(State("Never").Enter() || State("Patient").Enter() || State("Busy").Enter());
        heard.Clear();
        State("Busy").Exit();
        // The waiting state enters during Busy's Exit call, before Busy reports its own exit.
        Assert.Equal(["Patient OnEnter", "Busy OnExit"], heard);
        Assert.True(State("Never").IsQueued);
        Assert.False(State("Patient").IsQueued || State("Busy").IsOpen);
    }

    [Fact]
    public void AStateBringsItsObjectAlongAndTakesItAway()
    {
        Start("""{ "Album": { "addressableAsset": "Album" }, "Torn": { "addressableAsset": "Nowhere" }, "Other": {} }""");
        Assert.True(State("Album").Enter());
        // Album is still loading its object, and until that is done another state is refused.
        Assert.False(State("Other").Enter());
        run.Frames(3);
        Assert.NotNull(SceneObject.FindNamed("Album(Clone)"));
        State("Album").Exit();
        run.Frame();
        Assert.Null(SceneObject.FindNamed("Album(Clone)"));

        // No template is called Nowhere, so the load fails. The state must then close by itself
        // and leave the machine free to enter others.
        State("Torn").Enter();
        run.Frames(3);
        Assert.False(State("Torn").IsOpen);
        Assert.True(State("Other").Enter());
    }

    [Fact]
    public void AScenesStateWaitsForAPopupThatIsOnItsWayIn()
    {
        Start("""{ "Album": { "addressableAsset": "Album" }, "Map": {} }""");
        // The template's EnterStateIdentifier component asks for Map, so the test never enters it
        // directly.
        EngineObject.Instantiate(Templates.Get("MapScene"));
        Enter("Album");
        run.Frames(4);
        Assert.True(State("Map").IsOpen);
    }

    [Fact]
    public void ANewSceneForgetsWhatWasOpenOrOnItsWay()
    {
        Start("""{ "Low": {}, "Album": { "addressableAsset": "Album" } }""");
        Enter("Low");
        SceneManager.Load("First");
        // Entered after the change of scene was requested, so Album is caught while still on its
        // way in. Neither the state nor its object may be left over.
        State("Album").Enter();
        run.Frames(4);
        Assert.Equal("Low OnExit", heard[^2]);
        Assert.Empty(StateMachine.Instance.OpenStates);
        Assert.Null(SceneObject.FindNamed("Album(Clone)"));
        Assert.True(State("Low").Enter());
    }

    [Fact]
    public void OfWhatWaitsOnlyAStateThatNamesItsSceneOutlivesAChangeOfScene()
    {
        Start("""
            { "Patient": { "requirements": { "parentStates": ["@Missing"] } }, "Missing": {},
              "Guest": { "requirements": { "sceneReference": { "scenePath": "Hall" } } } }
            """);
        Assert.False(State("Patient").Enter() || State("Guest").Enter());
        SceneManager.Load("Hall");
        run.Frame();
        // The change of scene drops Patient from the queue, while Guest, whose requirement names
        // Hall, stays queued and opens there.
        Assert.Equal((false, true), (State("Patient").IsQueued, State("Guest").IsOpen));
    }

    [Fact]
    public void AFaultyFollowerHoldsNothingUp()
    {
        Start("""{ "Low": {}, "High": {} }""");
        // This is the list that the machine's openStates points at, so the handler throws while
        // the machine itself is at work.
        Library.Get<StateIdentifierListVariable>("Open States").OnValueChanged += _ => throw new InvalidOperationException("list");
        StateMachine.SubscribeToStateEnter("Low", static () => throw new InvalidOperationException("enter"));
        Assert.True(State("Low").Enter() && State("High").Enter());
    }

    [Fact]
    public void TheBackKeyReachesOnlyTheTopmostState()
    {
        Start("""{ "Low": { "exitOnEscape": true }, "High": {} }""");
        Enter("Low");
        Enter("High");
        heard.Clear();
        // High has no exitOnEscape, so it only hears the key and stays open. Low, which would
        // close, must not notice until High has gone.
        StateMachine.OnUserPressEscape();
        Assert.Equal(["High OnUserPressEscape"], heard);
        State("High").Exit();
        StateMachine.OnUserPressEscape();
        Assert.Empty(StateMachine.Instance.OpenStates);
    }

    [Fact]
    public void EveryStateThatCodeNamesExists()
    {
        using PlayedGame game = new();
        // Reads the public static fields by reflection against the game's real content. A field
        // added without a state of exactly the same name fails here, with the field's name as the
        // message.
        foreach (FieldInfo field in typeof(StateIdentifiers).GetFields())
        {
            StateIdentifierReference named = (StateIdentifierReference)field.GetValue(null);
            Assert.True(named.Name == field.Name && Library.Get<StateIdentifier>(named.Name) != null, field.Name);
        }
    }

    public void Dispose() => run?.Dispose();

    private static StateIdentifier State(string name) => Library.Get<StateIdentifier>(name);

    /// <summary>
    /// For entries that must succeed. Tests that expect a refusal call Enter on the state itself.
    /// </summary>
    private static void Enter(string name) => Assert.True(State(name).Enter(), name);

    private static SceneObject Show(string state)
    {
        SceneObject shown = SceneObject.CreateWith<UIRect>(state);
        State(state).SetStateSceneObject(shown);
        return shown;
    }

    /// <summary>
    /// Takes an object that maps state names to settings, and adds type and name itself, so a test
    /// writes only what matters to it.
    /// </summary>
    private void Start(string states)
    {
        List<string> assets = ["""
            { "type": "StateMachine", "name": "StateMachine", "openStates": "@Open States" }, { "type": "StateIdentifierListVariable", "name": "Open States" }
            """];
        List<string> names = [];
        foreach ((string name, JsonNode state) in JsonNode.Parse(states).AsObject())
        {
            state["type"] = "StateIdentifier";
            state["name"] = name;
            names.Add(name);
            assets.Add(state.ToJsonString());
        }
        run = new(("assets/states.json", $"[{string.Join(", ", assets)}]"), ("templates/Album.json", "{}"), ("scenes/Hall.json", """{ "objects": [] }"""),
            ("templates/MapScene.json", """{ "EnterStateIdentifier": { "stateIdentifier": "@Map" } }"""));
        // Subscribes after the run exists, because the states are looked up in its library.
        // Callbacks that a test adds later are separate from these.
        foreach (string name in names)
            foreach (StateEventType type in Enum.GetValues<StateEventType>())
                State(name).SubscribeToStateEvent(type, () => heard.Add($"{name} {type}"));
    }
}
