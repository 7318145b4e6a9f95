/*
 * Checks in which order the steps of a scene transition run, and when SceneLoader picks a
 * transition. The tests author small sets of assets as JSON, in which Errand stands for a loading
 * step and Doorman for whatever notices an absence. Each Errand writes its name into the shared
 * list Notes when it begins and again when it is done, so the order of the notes is the order of
 * the work. A test lets a few frames pass and compares that list.
 */
using System.Collections;
using System.Text.Json.Nodes;
using Engine.Content;
using Engine.Objects;
using Engine.Routines;
using Engine.Scenes;
using Engine.Tests;
using Game.App;
using Game.States;
using Game.Variables;
using Xunit;

namespace Game.Tests.App;

/// <summary>Takes as many frames as it is told, and says so.</summary>
public sealed class Errand : LoadOperation
{
    /// <summary>
    /// Static because the errands are created from the JSON and all have to write into one list.
    /// The constructor of TransitionTests empties it before each case.
    /// </summary>
    public static readonly List<string> Notes = [];

    /// <summary>
    /// These are filled from the JSON under the same names. A step that leaves them out takes no
    /// frame, does not fail and loads no scene.
    /// </summary>
    [Field] private int frames;
    [Field] private bool fails;
    [Field] private string scene;

    protected override IEnumerator LoadInternalEnumerator()
    {
        Notes.Add(Name);
        // With frames at 0 the step goes through without yielding, so it can be over within the
        // call that started it.
        for (int i = 0; i < frames; i++) yield return null;
        // Thrown after the first note and before the last, so a broken step appears in Notes
        // without its "done".
        if (fails) throw new InvalidOperationException(Name + " broke down");
        if (scene != null) yield return SceneManager.Load(scene);
        Notes.Add(Name + " done");
    }
}

/// <summary>Notices an absence when it is told to.</summary>
public sealed class Doorman : DataAsset, IIdleWatch
{
    /// <summary>
    /// Somebody must listen before Ring is called, since raising an event without handlers throws.
    /// In the test below SceneLoader listens, through its appSessionOperation.
    /// </summary>
    public event Action OnAppBackgroundIdleTimeExpiredEvent;
    public void Ring() => OnAppBackgroundIdleTimeExpiredEvent();
}

public sealed class TransitionTests
{
    public TransitionTests() => Errand.Notes.Clear();

    /// <summary>
    /// In "side by side" A is async and takes two frames: B begins and ends meanwhile, but
    /// "complete" still waits for A. With waitForCompletion false "complete" comes before either is
    /// done. In "waiting for a later one" A stands first but begins only after B, on which it
    /// depends. In "broken" A throws and never notes "done", yet B, which depends on it, still runs
    /// and the transition completes.
    /// </summary>
    [Theory]
    [InlineData("one after the other", """{ "A": { "frames": 2 }, "B": {} }""", "A, A done, B, B done, complete")]
    [InlineData("side by side", """{ "A": { "frames": 2, "async": true }, "B": {} }""", "A, B, B done, A done, complete")]
    [InlineData("waiting for a later one", """{ "A": { "dependencies": ["@B"] }, "B": { "frames": 1 } }""", "B, B done, A, A done, complete")]
    [InlineData("not waited for", """{ "A": { "frames": 2, "waitForCompletion": false }, "B": { "frames": 1, "waitForCompletion": false } }""",
        "A, B, complete, B done, A done")]
    [InlineData("broken", """{ "A": { "fails": true }, "B": { "dependencies": ["@A"] } }""", "A, B, B done, complete")]
    [InlineData("nothing to do", "{}", "complete")]
    public void StepsRunInTheirOrder(string how, string steps, string expected)
    {
        using TestRun game = new(("assets/steps.json", Content(steps)));
        SceneLoaderTransition transition = Library.Get<SceneLoaderTransition>("Journey");
        transition.OnSceneTransitionCompleted += static () => Errand.Notes.Add("complete");
        SharedRoutines.Start(transition.LoadEnumerator());
        // Leaves time to spare for the longest case, whose steps take two frames, so that late
        // notes are in the list too.
        game.Frames(8);
        // The name of the case stands on both sides only so that a failure shows it.
        Assert.Equal((how, expected), (how, string.Join(", ", Errand.Notes)));
        Assert.False(transition.IsLoading);
    }

    [Fact]
    public void WhatIsDoneForTheRunIsNotDoneAgain()
    {
        using TestRun game = new(("assets/steps.json", Content("""{ "Once": { "oneShot": true }, "Always": {} }""")));
        SceneLoaderTransition transition = Library.Get<SceneLoaderTransition>("Journey");
        // The first round runs both steps, the second only "Always", because "Once" stays ready
        // after it has run.
        for (int i = 0; i < 2; i++)
        {
            SharedRoutines.Start(transition.LoadEnumerator());
            game.Frames(2);
        }
        Assert.Equal(["Once", "Once done", "Always", "Always done", "Always", "Always done"], Errand.Notes);
        // One of the two operations is still ready, which gives the progress of 0.5.
        Assert.Equal((true, false, 0.5f), (Library.Get<Errand>("Once").IsReady, Library.Get<Errand>("Always").IsReady, transition.Progress));
        Library.Get<Errand>("Once").ResetOperation(true);
        Assert.False(Library.Get<Errand>("Once").IsReady);
    }

    [Fact]
    public void EachSceneStartsItsTransitionAndAnUnknownOneNone()
    {
        using TestRun game = new(("scenes/Second.json", "{}"), ("scenes/Cellar.json", "{}"), ("assets/app.json", """
            [
              { "type": "BootstrapSettings", "name": "BootstrapSettings", "services": ["@SceneLoader"] },
              { "type": "SceneLoader", "name": "SceneLoader", "backgroundSceneIdentifier": "@Background", "currentScene": "@Current",
                "previousScene": "@Previous",
                "transitions": ["@Start", "@Onward"], "defaultTransition": "@Start" },
              { "type": "StringVariable", "name": "Current" },
              { "type": "StringVariable", "name": "Previous" },
              { "type": "SceneIdentifier", "name": "Background" },
              { "type": "SceneIdentifier", "name": "First" },
              { "type": "SceneIdentifier", "name": "Second" },
              { "type": "SceneLoaderTransition", "name": "Start", "previousScene": "@Background", "newScene": "@First", "operations": ["@Leave"] },
              { "type": "SceneLoaderTransition", "name": "Onward", "previousScene": "@First", "newScene": "@Second", "operations": ["@Arrive"] },
              { "type": "Errand", "name": "Leave", "scene": "Second" },
              { "type": "Errand", "name": "Arrive" }
            ]
            """));
        game.Frames(3);
        // The default transition from Background to First runs "Leave", which loads Second and
        // waits for it. That load starts the transition from First to Second, so "Arrive" is over
        // before "Leave" can note that it is done.
        Assert.Equal(["Leave", "Arrive", "Arrive done", "Leave done"], Errand.Notes);
        SceneManager.Load("Cellar");
        game.Frame();
        // The scene Cellar exists, but no transition has it as newScene. That costs one error, and
        // the two variables keep the last known pair.
        Assert.Equal("Can't transition to scene: Cellar", Assert.Single(game.Errors));
        Assert.Equal(("First", "Second"), (Library.Get<StringVariable>("Previous").Value, Library.Get<StringVariable>("Current").Value));
    }

    [Fact]
    public void ALongAbsenceStartsTheGameAnewFromSomeScreensOnly()
    {
        using TestRun game = new(("assets/app.json", """
            [
              { "type": "BootstrapSettings", "name": "BootstrapSettings", "services": ["@SceneLoader"] },
              { "type": "SceneLoader", "name": "SceneLoader", "backgroundSceneIdentifier": "@Background", "currentScene": "@Current",
                "previousScene": "@Previous",
                "transitions": ["@Start"], "defaultTransition": "@Start", "appSessionOperation": "@Doorman", "reloadAppOnStates": ["@Map"] },
              { "type": "StringVariable", "name": "Current" },
              { "type": "StringVariable", "name": "Previous" },
              { "type": "SceneIdentifier", "name": "Background" },
              { "type": "SceneIdentifier", "name": "First" },
              { "type": "SceneLoaderTransition", "name": "Start", "previousScene": "@Background", "newScene": "@First", "operations": ["@Prepare"] },
              { "type": "Errand", "name": "Prepare" },
              { "type": "Doorman", "name": "Doorman" },
              { "type": "StateMachine", "name": "StateMachine", "openStates": "@Open" },
              { "type": "StateIdentifierListVariable", "name": "Open" },
              { "type": "StateIdentifier", "name": "Map" }
            ]
            """));
        game.Frames(2);
        // The start itself has run "Prepare" already; without this its notes would be taken for
        // those of an absence.
        Errand.Notes.Clear();
        Library.Get<Doorman>("Doorman").Ring();
        // Map is not open yet, and reloadAppOnStates names only Map, so the absence has no effect.
        Assert.Empty(Errand.Notes);
        Library.Get<StateIdentifier>("Map").Enter();
        Library.Get<Doorman>("Doorman").Ring();
        // No frame passes between Ring and this line: "Prepare" yields nothing, so the whole
        // restart happens within the event.
        Assert.Equal(["Prepare", "Prepare done"], Errand.Notes);
    }

    private static string Content(string steps)
    {
        JsonObject authored = JsonNode.Parse(steps).AsObject();
        List<string> assets = ["""{ "type": "SceneIdentifier", "name": "Here" }"""];
        foreach ((string name, JsonNode step) in authored)
        {
            step["type"] = "Errand";
            step["name"] = name;
            assets.Add(step.ToJsonString());
        }
        // Keeps the order in which the case names its steps, which is the order the transition
        // gets them in.
        string operations = string.Join(", ", authored.Select(static step => $"\"@{step.Key}\""));
        assets.Add($$"""
            { "type": "SceneLoaderTransition", "name": "Journey", "previousScene": "@Here", "newScene": "@Here", "operations": [{{operations}}] }
            """);
        return $"[{string.Join(", ", assets)}]";
    }
}
