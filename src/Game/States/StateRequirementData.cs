/*
 * Lets a state declare which other states and which scene must be there before it opens, and where
 * its object goes. MeetRequirements joins the parent check and the scene check, while Place acts
 * on the scene handling alone and tests neither. Both paths read one scene reference, so the same
 * scene can be a condition and a destination.
 */
using Engine.Scenes;
using Game.Core;

namespace Game.States;

/// <summary>Which open states a state asks for.</summary>
public enum ParentStatesRequirements
{
    IsLastOpenStateEqualsToAny,
    IsAllOfRequiredStatesOpen,
    NoneOfTheStatesAreOpen,
}

/// <summary>Where the object of a state goes when it appears.</summary>
public enum SceneObjectHandling
{
    DoNothing,
    KeepAcrossSceneLoads,
    MoveToSpecificScene,
}

/// <summary>What must hold before a state may open.</summary>
[Fields]
public sealed class StateRequirementData
{
    [Field] private SceneReference sceneReference;
    [Field] private bool sceneNeedToBeActive;
    [Field] private ParentStatesRequirements parentStatesCheck;
    [Field] private StateIdentifier[] parentStates = [];
    [Field] private SceneObjectHandling sceneObjectHandling;

    /// <summary>Whether anything is required at all.</summary>
    public bool IsValid => RequiresScene || parentStates.Length > 0 || sceneObjectHandling != SceneObjectHandling.DoNothing;

    public bool RequiresScene => sceneReference is { IsValid: true };

    public bool MeetRequirements(StateMachine machine) => AreParentStatesRight(machine) && IsSceneThere();

    internal void Place(SceneObject target)
    {
        // If the specific scene is not loaded, the target stays where it is.
        if (sceneObjectHandling == SceneObjectHandling.KeepAcrossSceneLoads) EngineObject.KeepAcrossScenes(target);
        else if (sceneObjectHandling == SceneObjectHandling.MoveToSpecificScene && sceneReference?.Scene is { IsLoaded: true } scene) target.MoveTo(scene);
    }

    /// <summary>
    /// An empty list passes in any mode. With A and B listed, both open and B focused, the first
    /// two modes pass and NoneOfTheStatesAreOpen fails.
    /// </summary>
    private bool AreParentStatesRight(StateMachine machine) => parentStates.Length == 0 || parentStatesCheck switch
    {
        ParentStatesRequirements.IsLastOpenStateEqualsToAny => Array.IndexOf(parentStates, machine.FocusedState) >= 0,
        ParentStatesRequirements.IsAllOfRequiredStatesOpen => Array.TrueForAll(parentStates, machine.IsOpen),
        ParentStatesRequirements.NoneOfTheStatesAreOpen => !Array.Exists(parentStates, machine.IsOpen),
        _ => false,
    };

    /// <summary>
    /// Without a valid reference this passes, even if sceneNeedToBeActive is set.
    /// </summary>
    private bool IsSceneThere() =>
        !RequiresScene || sceneReference.Scene is { IsLoaded: true } scene && (!sceneNeedToBeActive || scene == SceneManager.ActiveScene);
}
