/*
 * Writes the open screens and the last selected object into the crash reporter as custom keys.
 * State changes reach UpdateStateKeys through the state machine, while Update polls the event
 * system for the selection. Both do nothing until the reporter's check has answered that it is
 * available.
 */
using Engine.Interface;
using Game.Core;
using Game.Debug;
using Game.States;

namespace Game.Reporting;

/// <summary>Keeps crash reports told which screens are open, which were before, and what was pressed last.</summary>
[DebuggableClass("Craslytics")]
public sealed class CrashlyticsInit : Behaviour
{
    private const string PreviousStateKey = "Previous State", CurrentStateKey = "Current State";
    private const string InternalBuildKey = "InternalBuild", LastButtonClickedKey = "Last Button Clicked";

    [Field] private StateIdentifierListVariable openStates;

    /// <summary>
    /// Volatile because the reporter may answer on another thread, while Update and UpdateStateKeys
    /// read it.
    /// </summary>
    private volatile bool isInitialized;
    private string previousStates = "", lastClickedButtonPath;
    private SceneObject lastSelected;

    private static ICrashReporter Reporter => CrashReporter.Implementation;

    [DebuggableAction("Throw Test Exception")]
    public void ThrowTestException() => throw new InvalidOperationException("Test exception for testing Crashlytics Integraction");

    protected override void Begin()
    {
        Reporter.CheckAndFixDependencies(isAvailable => isInitialized = isAvailable);
        DebugMenu.RegisterDebuggableObject(this);
        StateMachine.SubscribeToAnyStateEnter(UpdateStateKeys);
        StateMachine.SubscribeToAnyStateExit(UpdateStateKeys);
        Life.AtEnd(() =>
        {
            StateMachine.UnsubscribeToAnyStateEnter(UpdateStateKeys);
            StateMachine.UnsubscribeToAnyStateExit(UpdateStateKeys);
        });
    }

    protected override void Update()
    {
        // Returning before lastSelected is set means that an object selected before the check was
        // through is still reported afterwards, if it is still selected.
        if (!isInitialized || EventSystem.Selected == null || EventSystem.Selected == lastSelected) return;
        lastSelected = EventSystem.Selected;
        string path = lastSelected.Transform.GetPath(separator: "");
        // Two objects can share a path, and then the key already holds the right value.
        if (path != lastClickedButtonPath) Reporter.SetCustomKey(LastButtonClickedKey, lastClickedButtonPath = path);
    }

    private void UpdateStateKeys(string changedState)
    {
        if (!isInitialized) return;
        string states = string.Concat(openStates.Value.Where(static state => state != null).Select(static state => state.Name + ", "));
        Reporter.SetCustomKey(PreviousStateKey, previousStates);
        // What is current now is kept as previous for the next change: after "Menu, " and then
        // "Menu, Shop, " the keys hold the first as previous and the second as current.
        Reporter.SetCustomKey(CurrentStateKey, previousStates = states);
        Reporter.SetCustomKey(InternalBuildKey, bool.FalseString);
    }
}
