/*
 * Serves one entering of one state: StateMachine creates a handle, runs Load, and calls Unload
 * when the state exits. In between, EnteredBackground and EnteredForeground follow the states that
 * open above it or close. The object itself is kept in the StateIdentifier, so each method works
 * on whatever object the state has at that moment.
 */
using System.Collections;
using Engine.Content;
using Engine.Interface;

namespace Game.States;

/// <summary>Brings, hides and takes away the object of one open state.</summary>
internal sealed class StateHandle(StateIdentifier state)
{
    private bool isGivenUp;

    /// <summary>Whether the state has all it needs to be shown.</summary>
    public bool Succeeded { get; private set; } = !state.Addressable;

    public IEnumerator Load()
    {
        if (!state.Addressable)
        {
            SetObjectActive(true);
            yield break;
        }
        Unload();
        // Unload has just set the flag through GiveUp; without this reset the check after loading
        // would discard every result.
        isGivenUp = false;
        ContentLoad<SceneObject> load = ContentLoader.Load<SceneObject>(state.AddressableAsset);
        yield return load;
        // Ending here leaves Succeeded false and creates no object for a state that was closed
        // meanwhile.
        if (isGivenUp || !load.Succeeded) yield break;
        state.SetStateSceneObject(EngineObject.Instantiate(load.Result));
        Succeeded = true;
    }

    /// <summary>Lets a load that is still under way come to nothing.</summary>
    public void GiveUp() => isGivenUp = true;

    public void Unload()
    {
        GiveUp();
        SetObjectActive(false);
        if (!state.Addressable || state.StateSceneObject == null) return;
        EngineObject.Destroy(state.StateSceneObject);
        state.SetStateSceneObject(null);
    }

    public void EnteredBackground(StateIdentifier front)
    {
        if (front.Fullscreen) SetObjectActive(false);
        if (front.DisablesBackgroundInput) SetInputEnabled(false);
    }

    public void EnteredForeground(StateIdentifier formerFront)
    {
        // EnteredBackground hides the object only under a fullscreen front, so only the closing of
        // such a front shows it again.
        if (formerFront.Fullscreen) SetObjectActive(true);
        SetInputEnabled(true);
    }

    private void SetObjectActive(bool active)
    {
        if (state.ManagedActiveState && state.StateSceneObject != null) state.StateSceneObject.SetActive(active);
    }

    private void SetInputEnabled(bool enabled)
    {
        if (state.StateSceneObject != null) SetInputEnabled(state.StateSceneObject.Transform, enabled);
    }

    /// <summary>Opens or shuts the topmost interface elements at and below a place.</summary>
    private static void SetInputEnabled(Transform place, bool enabled)
    {
        // The search stops at the first UIRect of each branch; elements nested in it get no group
        // of their own here.
        if (place is UIRect)
        {
            CanvasGroup group = place.GetComponent<CanvasGroup>();
            if (group == null) group = place.SceneObject.AddComponent<CanvasGroup>();
            group.IsCovered = !enabled;
            return;
        }
        foreach (Transform child in place.Children) SetInputEnabled(child, enabled);
    }
}
