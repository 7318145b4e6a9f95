using Game.Core.Bootstrap;
using Game.Variables.Commands;

namespace Game.Tutorial;

/// <summary>Has the tutorials listen from the start. Of two that are due at one moment, the earlier in the list shows.</summary>
public sealed class FTUEInitializer : PreloadedAsset
{
    [Field] private FTUETracker[] trackers = [];

    public override void Initialize()
    {
        foreach (FTUETracker tracker in trackers) tracker.Activate();
    }
}

/// <summary>Marks a tutorial as taught, or as still to be taught.</summary>
public sealed class ChangeFTUEState : Command
{
    [Field] private FTUETracker tracker;
    [Field] private bool markComplete;

    public override void Execute()
    {
        if (markComplete) tracker.MarkComplete();
        else tracker.MarkIncomplete();
    }
}

/// <summary>Shows a tutorial, due or not.</summary>
public sealed class ShowFTUECommand : Command
{
    [Field] private FTUETracker tracker;

    public override void Execute() => tracker.TriggerFTUE();
}
