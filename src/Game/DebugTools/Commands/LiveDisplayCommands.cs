/*
 * Commands that keep a text report in a string variable current while they are switched on. At
 * each toggle the base class ends the Lifetime of the previous run, which detaches its handlers,
 * and empties the text. If the command is now active, it passes a new Lifetime to OnToggleOn.
 * There each subclass subscribes to its source, ties the unsubscription to that Lifetime and
 * writes a first report, so that the display does not wait for a change.
 */
using Game.Analytics.Client;
using Game.Core;
using Game.DebugTools.Menu;
using Game.Economy;
using Game.Levels;
using Game.Matches;
using Game.Variables;
using Game.Variables.Commands;

namespace Game.DebugTools.Commands;

/// <summary>Keeps a report on the debug display up to date while it is on.</summary>
public abstract class ToggleDebugDisplayLog : ToggleCommand
{
    [Field] protected StringVariable logString;

    private Lifetime whileOn;

    public override void Execute()
    {
        base.Execute();
        // Ended before the text is emptied, so that no handler of the previous run is left to
        // write into it. It is null until the command is first switched on.
        whileOn?.End();
        logString.Value = "";
        if (Active) OnToggleOn(whileOn = new());
    }

    protected abstract void OnToggleOn(Lifetime whileOn);

    /// <summary>Adds a line, and drops the oldest if there are too many.</summary>
    protected static void Enqueue(Queue<string> lines, string line, int most)
    {
        lines.Enqueue(line);
        // Dropping one line is enough as long as each line comes in through here: with a limit of
        // 10, the eleventh line pushes out the first.
        if (lines.Count > most) lines.Dequeue();
    }

    /// <summary>
    /// The same delegate is added and later removed, so the Lifetime must end for the variable to
    /// let go of it. The direct call at the end supplies the first report.
    /// </summary>
    protected static void Follow(BaseVariable variable, Lifetime whileOn, Action<BaseVariable> write)
    {
        variable.OnUntypedValueChanged += write;
        whileOn.AtEnd(() => variable.OnUntypedValueChanged -= write);
        write(variable);
    }
}

public sealed class ToggleBaseVariableDebugDisplayLog : ToggleDebugDisplayLog
{
    [Field] private BaseVariable sourceString;

    protected override void OnToggleOn(Lifetime whileOn) => Follow(sourceString, whileOn, source => logString.Value = source.ValuesAsString());
}

public sealed class DebugWalletCommand : ToggleDebugDisplayLog
{
    [Field] private WalletProductVariable coinDoubler, reposition, extraShots, undo, aimBoost;
    /// <summary>Empty while the catalogue has no such product.</summary>
    [Field(Optional = true)] private WalletProductVariable levelFreeEntry;

    private (string Name, WalletProductVariable Amount)[] Lines =>
    [
        ("Coins Doubler", coinDoubler), ("Reposition", reposition), ("Extra Shots", extraShots),
        ("Undo", undo), ("Aim Boost", aimBoost), ("Level Free Entry", levelFreeEntry),
    ];

    protected override void OnToggleOn(Lifetime whileOn)
    {
        // A missing product is skipped only for the subscription; Write still lists it, with an
        // amount of 0.
        foreach ((_, WalletProductVariable amount) in Lines)
            if (amount != null) Follow(amount, whileOn, Write);
    }

    /// <summary>
    /// Whichever amount changed, the whole report is built again from Lines, so the argument is not
    /// needed.
    /// </summary>
    private void Write(BaseVariable changed) => logString.Value = string.Join('\n', Lines.Select(static line => $"{line.Name}: {line.Amount?.Value ?? 0}"));
}

public sealed class DebugScoringCommand : ToggleDebugDisplayLog
{
    [Field] private int maxOfLogMessages = 10;
    [Field] private ScoringSystem scoringSystem;
    [Field] private ScoreVariable currentScore;
    [Field] private ScriptableEvent onMatchStart;
    [Field] private LevelSettingsVariable currentLevel;

    private readonly Queue<string> lines = [];

    protected override void OnToggleOn(Lifetime whileOn)
    {
        scoringSystem.OnScoreAdded += OnScoreAdded;
        whileOn.AtEnd(() => scoringSystem.OnScoreAdded -= OnScoreAdded);
        onMatchStart.Subscribe(whileOn, BeginAnew);
        BeginAnew();
    }

    private void BeginAnew()
    {
        // The queue outlives a toggle, so it is emptied both when the report is switched on and at
        // each match start.
        lines.Clear();
        Write();
    }

    private void OnScoreAdded(int points)
    {
        Enqueue(lines, $"Scored {points} points. Total is {currentScore.DisplayValue}", maxOfLogMessages);
        Write();
    }

    private void Write()
    {
        string progression = currentLevel.Value == null ? "" : $"Current Score Progression: {string.Join(',', currentLevel.Value.ScoreProgression)}\n";
        logString.Value = progression + string.Join('\n', lines.Prepend("Latest Score Logs:"));
    }
}

public sealed class LogTallyonEventsCommand : ToggleDebugDisplayLog
{
    [Field] private int maxOfTallyonMessages = 10;

    private readonly Queue<string> lines = [];

    protected override void OnToggleOn(Lifetime whileOn)
    {
        TallyonLogger logger = TallyonLogger.Instance;
        logger.OnLogInfoReceived += OnInfo;
        whileOn.AtEnd(() => logger.OnLogInfoReceived -= OnInfo);
        lines.Clear();
        Write();
    }

    /// <summary>Called on any thread.</summary>
    private void OnInfo(string line)
    {
        // Lines with another beginning are dropped on the calling thread. The rest go through the
        // dispatcher, because the queue is a plain one that must not be changed from several
        // threads.
        if (line.StartsWith("Posting event", StringComparison.Ordinal)) EngineThreadDispatcher.Invoke(() => Add(line), runImmediately: true);
    }

    private void Add(string line)
    {
        // The command may have been switched off between the posting and this call; without the
        // check, a late line would fill the text that was just emptied.
        if (!Active) return;
        Enqueue(lines, $"{Time.RealNow}: {line}", maxOfTallyonMessages);
        Write();
    }

    private void Write() => logString.Value = string.Join('\n', lines.Prepend("Latest Tallyon Posted Logs:"));
}
