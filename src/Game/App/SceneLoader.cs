/*
 * Picks a SceneLoaderTransition for each scene that is loaded and runs it as a coroutine.
 * Initialize fills the lookup tables, listens for loaded scenes and then enters the scene that is
 * already active. Both that first entry and later ones go through Enter, which records the
 * previous and current scene names, finds the transition and hands it to Run. A long absence takes
 * the same road again, unless a fresh start is already under way.
 */
using System.Collections;
using Engine.Scenes;
using Game.Core;
using Game.Core.Bootstrap;
using Game.Debug;
using Game.States;
using Game.Variables;

namespace Game.App;

/// <summary>Runs the transition that belongs to each change of scene, the first one included.</summary>
[DebuggableClass("Scene Loader")]
public sealed class SceneLoader : BootstrapServiceBase<SceneLoader>
{
    [Field] private SceneIdentifier backgroundSceneIdentifier;
    [Field] private StringVariable currentScene;
    [Field] private StringVariable previousScene;
    [Field] private SceneLoaderTransition[] transitions = [];
    [Field] private SceneLoaderTransition defaultTransition;
    [Field] private IIdleWatch appSessionOperation;
    /// <summary>The screens that a long absence starts anew.</summary>
    [Field] private StateIdentifier[] reloadAppOnStates = [];

    private readonly Dictionary<string, SceneLoaderTransition> transitionByKey = [];
    private readonly HashSet<string> transitionableScenes = [];
    private readonly HashSet<SceneLoaderTransition> runningTransitions = [];

    /// <summary>Whether the present scene is being left to start the game anew, so that a long absence need not do it.</summary>
    public bool IsLeavingForStart { private get; set; }

    public override void Initialize()
    {
        currentScene.Value = "";
        previousScene.Value = "";
        foreach (SceneLoaderTransition transition in transitions) Add(transition);
        DebugMenu.RegisterDebuggableObject(this);
        // The scene active by now was loaded before this subscription, so LoadDefaultTransition
        // below has to enter it by hand.
        SceneManager.Loaded += OnSceneLoaded;
        if (appSessionOperation != null) appSessionOperation.OnAppBackgroundIdleTimeExpiredEvent += RestartAfterAbsence;
        LoadDefaultTransition();
    }

    /// <summary>Makes a way between two scenes known.</summary>
    public void Add(SceneLoaderTransition transition)
    {
        // A transition with the same key replaces the one added earlier.
        transitionByKey[transition.Key] = transition;
        transitionableScenes.Add(transition.PreviousScene.Name);
        transitionableScenes.Add(transition.NewScene.Name);
    }

    /// <summary>Starts the game's road anew from the scene it stands in.</summary>
    public void LoadDefaultTransition() => Enter(backgroundSceneIdentifier.Name, SceneManager.ActiveScene.Name);

    private void RestartAfterAbsence()
    {
        // The background-to-active transition may still be running; starting it again would only
        // end in the error that Run logs.
        bool isStartingAnew = IsLeavingForStart || runningTransitions.Contains(FindTransition(backgroundSceneIdentifier.Name, SceneManager.ActiveScene.Name));
        if (!isStartingAnew && Array.Exists(reloadAppOnStates, static state => state.IsOpen)) LoadDefaultTransition();
    }

    private void OnSceneLoaded(Scene scene, SceneMode mode)
    {
        // Any loaded scene ends the leave, so that later absences count again.
        IsLeavingForStart = false;
        // The mode isn't looked at: a scene loaded beside the others also becomes the current one
        // and gets a transition.
        if (transitionableScenes.Contains(scene.Name)) Enter(currentScene.Value, scene.Name);
        else Log.Error($"Can't transition to scene: {scene.Name}");
    }

    private void Enter(string previous, string current)
    {
        previousScene.Value = previous;
        currentScene.Value = current;
        CoroutineSurrogate.StartCoroutine(Run(FindTransition(previous, current)));
    }

    private SceneLoaderTransition FindTransition(string previous, string current)
    {
        if (transitionByKey.TryGetValue(SceneLoaderTransition.GenerateKey(previous, current), out SceneLoaderTransition transition)) return transition;
        // Without an exact match the arguments no longer matter: the way from the background scene
        // to the active one is tried, then defaultTransition.
        string keyFromBackground = SceneLoaderTransition.GenerateKey(backgroundSceneIdentifier.Name, SceneManager.ActiveScene.Name);
        return transitionByKey.GetValueOrDefault(keyFromBackground, defaultTransition);
    }

    private IEnumerator Run(SceneLoaderTransition transition)
    {
        // The steps keep their progress in themselves, so two runs of one transition would disturb
        // each other. Different transitions may overlap.
        if (!runningTransitions.Add(transition))
        {
            Log.Error($"Trying to start a transition that is already running {transition.Key}");
            yield break;
        }
        // Started as a coroutine of its own, so that a fault in it doesn't keep the transition
        // from being taken off the running set.
        yield return CoroutineSurrogate.StartCoroutine(transition.LoadEnumerator());
        runningTransitions.Remove(transition);
    }
}
