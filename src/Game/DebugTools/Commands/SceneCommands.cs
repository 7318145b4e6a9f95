/*
 * Commands that start a level, reload the active scene, offer popups or toggle the content update.
 * Those that lead to the Gameplay scene first set the variables that describe the level, and load
 * the scene last. The two node classes supply values, a city's levels or a list of popups, from
 * which the generated page makes one command copy each.
 */
using Engine.Scenes;
using Game.App.Content;
using Game.DebugTools.Menu;
using Game.Levels;
using Game.UI.Popups;
using Game.Variables;
using Game.Variables.Commands;

namespace Game.DebugTools.Commands;

public sealed class LoadLevelCommand : ChangeVariableCommand<LevelSettingsVariable, LevelSettings>
{
    [Field] private IntVariable lastLevelPlayed;
    /// <summary>The level whose rules the match's menu lists.</summary>
    [Field] private LevelSettingsVariable intendedLevel;
    // Where a win is booked.
    [Field] private IntVariable currentLevelNumber;
    [Field] private StringVariable currentTourIdentifier;

    public override string Description => $"Load level: {IntendedValue?.Name}";

    public override void Execute()
    {
        // Set before base.Execute assigns the level variable, so that whoever reacts to that
        // change already finds the matching intended level.
        intendedLevel.Value = IntendedValue;
        base.Execute();
        lastLevelPlayed.Value = currentLevelNumber.Value = IntendedValue.LevelNumber;
        // If no tour contains the level, the identifier keeps its former value and the scene is
        // loaded all the same.
        if (WorldLayoutService.Instance.WorldLayoutData.TryFindTourWithLevel(IntendedValue.LevelNumber, out TourLayout tour))
            currentTourIdentifier.Value = tour.Name;
        SceneManager.Load("Gameplay");
    }
}

/// <summary>The levels of one city.</summary>
public sealed class LoadLevelCommandNode : ChangeVariableCommandNode<LoadLevelCommand, LevelSettingsVariable, LevelSettings>
{
    [Field] private CityLayout city;

    protected override IEnumerable<LevelSettings> Values => city.Levels;
}

/// <summary>Announces the level that was played last once more; the map then loads it.</summary>
public sealed class PlayLastEditedLevelCommand : Command
{
    [Field] private LevelSettingsVariable levelSettingsVariable;

    public override void Execute()
    {
        // The assignment looks redundant but is the whole effect of the command: it runs the
        // setter again for its announcement. With no level set, nothing happens.
        if (levelSettingsVariable.Value != null) levelSettingsVariable.Value = levelSettingsVariable.Value;
    }
}

public sealed class OpenGameplay : Command
{
    [Field] private LevelSettingsVariable currentLevel;

    public override void Execute()
    {
        // Fills in the world's current level only when none is set, so a level chosen earlier is
        // kept.
        if (currentLevel.Value == null) currentLevel.Value = WorldLayoutService.Instance.CurrentLevel;
        SceneManager.Load("Gameplay");
    }
}

public sealed class RestartSceneCommand : Command
{
    public override void Execute() => SceneManager.Load(SceneManager.ActiveScene.Name);
}

public sealed class OpenPopupCommandNode : GeneratedCommandNode<OpenPopupCommand, PopupVariable>
{
    [Field] private PopupVariable[] popups = [];

    protected override IEnumerable<PopupVariable> Values => popups;

    /// <summary>
    /// Runs once for each new copy, before the copy is named after its Description, so anything
    /// that text depends on has to be set here. A popup that is listed twice shares one copy.
    /// </summary>
    protected override void Prepare(OpenPopupCommand copy, PopupVariable value) => copy.Popup = value;
}

public sealed class ToggleContentUpdateCommand : Command
{
    [Field] private ContentUpdateCheckOperation contentUpdateCheckOperation;

    public override void Execute() => contentUpdateCheckOperation.ToggleContentUpdate();
}
