/*
 * General commands that trigger an event, flip or assign a variable, or switch the language. The
 * cloud variant assigns through its base class and then forces a sync of the session. The node
 * classes only say which values a page offers; their base makes a command copy for each value and
 * hands it over as IntendedValue.
 */
using Engine.Drawing;
using Game.Accounts.Sync;
using Game.Cues;
using Game.DebugTools.Menu;
using Game.Localization;
using Game.Variables;
using Game.Variables.Commands;

namespace Game.DebugTools.Commands;

/// <summary>The smallest command, to start a new one from.</summary>
public sealed class SampleCommand : Command
{
    public override void Execute() => Log.Info("It's working, you can start coding your own commands!");
}

public sealed class ScriptableEventTriggerCommand : Command
{
    [Field] private ScriptableEvent trigger;

    public override void Execute() => trigger.Trigger();
}

public sealed class ToggleBoolVariableCommand : Command
{
    [Field] private BoolVariable variable;

    public override void Execute() => variable.Value = !variable.Value;
}

/// <summary>Assigns a value and sends the progress to the cloud at once.</summary>
public abstract class ChangeCloudVariableCommand<TVariable, TValue> : ChangeVariableCommand<TVariable, TValue> where TVariable : Variable<TValue>
{
    [Field] private GameSession gameSession;

    public override void Execute()
    {
        base.Execute();
        // Has to come after base.Execute, or the progress would be sent without the new value.
        gameSession.Sync(forceSync: true);
    }
}

public sealed class ChangeCloudBoolCommand : ChangeCloudVariableCommand<BoolVariable, bool>;

/// <summary>All cues of the game.</summary>
public sealed class ChangeCueCommandNode : ChangeVariableCommandNode<ChangeCueCommand, CueDataVariable, CueData>
{
    /// <summary>
    /// Replaces the list that is set on the page, so a cue added to the collection appears without
    /// a change to the page.
    /// </summary>
    protected override IEnumerable<CueData> Values => CuesData.Collection.Cues;
}

public sealed class ChangeAvatarCommand : ChangeVariableCommand<SpriteVariable, Sprite>
{
    /// <summary>
    /// The copies on the avatar page take their Name from this text, so it has to contain the
    /// sprite's name to tell the buttons apart.
    /// </summary>
    public override string Description => $"Change avatar: {IntendedValue?.Name}";
}

public sealed class ChangeAvatarCommandNode : ChangeVariableCommandNode<ChangeAvatarCommand, SpriteVariable, Sprite>;

/// <summary>Switches between a language and English, until the game is closed.</summary>
public sealed class ToggleDebugLanguageCommand : Command
{
    [Field] private SystemLanguage debugLanguage;

    public override void Execute()
    {
        string code = LocalizationUtils.GetLanguageCode(debugLanguage);
        // With German as the debug language, the first call in an English game switches to German
        // and the next one back to English. The task is not awaited, so Execute can return before
        // the language has changed.
        _ = LocalizationService.ChangeLanguageAsync(LocalizationService.CurrentLanguage == code ? LocalizationUtils.English : code);
    }
}
