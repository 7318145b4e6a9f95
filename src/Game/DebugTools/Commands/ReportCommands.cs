/*
 * Commands that report on the running game without changing its progress. One writes the world,
 * the visible tour and its cities into a text variable, another empties such a variable, and two
 * write the open states and the selected object to the log.
 */
using Engine.Interface;
using Game.Configuration.Tables;
using Game.Debug;
using Game.DebugTools.Menu;
using Game.Levels;
using Game.States;
using Game.Variables;
using Game.Variables.Commands;

namespace Game.DebugTools.Commands;

public sealed class PrintVisibleTourLayout : Command
{
    [Field] private StringVariable debugLog;
    [Field] private SagaMapSettingsEntityObserver sagaMapSettingsEntityObserver;
    [Field] private TourLayoutVariable visibleTourLayout;

    public override void Execute() => debugLog.Value = string.Join('\n', Lines());

    private IEnumerable<string> Lines()
    {
        yield return $"Config worldLayout: {sagaMapSettingsEntityObserver.Entity.WorldLayout}";
        yield return $"Current World: {WorldLayoutService.Instance.WorldLayoutData.Name}";
        yield return $"Visible Tour: {visibleTourLayout.Value?.Name}";
        // Without a visible tour the loop runs over an empty list, and only the three lines above
        // are reported, the last with a blank name.
        foreach (CityLayout city in visibleTourLayout.Value?.Cities ?? [])
        {
            yield return $"City: {city.Name}";
            // The number in brackets is the position within the city, starting at 0, and not the
            // LevelNumber.
            foreach ((int index, LevelSettings level) in city.Levels.Index()) yield return $"[{index}]: {level.Name}";
        }
    }
}

public sealed class LogCurrentStateCommand : Command
{
    public override void Execute()
    {
        // A list that is missing and one that is empty both fail this pattern and end in the
        // warning.
        if (DebugMenu.GetListVariableValue<StateIdentifier>("Open States") is not { Count: > 0 } states)
        {
            Log.Warning("Caromia state machine is empty");
            return;
        }
        Log.Info("States stack:");
        // Runs from the end, so that the state added last comes first: three states are listed as
        // 2, 1, 0.
        for (int i = states.Count - 1; i >= 0; i--) Log.Info($"{i}: {states[i].Name}");
    }
}

public sealed class LogLastClickedButtonCommand : Command
{
    public override void Execute()
    {
        // Reads what the event system has selected at this moment; the command itself keeps no
        // record of clicks.
        if (EventSystem.Selected == null) Log.Warning("No object clicked");
        else Log.Info($"Last clicked object: {EventSystem.Selected.Name}");
    }
}

public sealed class ClearDebugTextCommand : Command
{
    [Field] private StringVariable debugLog;

    public override void Execute() => debugLog.Value = "";
}
