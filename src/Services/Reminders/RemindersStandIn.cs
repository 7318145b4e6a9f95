/*
 * Takes the place of the notification plugins, which the game reaches by method name through Call.
 * Scheduling and cancelling swap the list in Replace and queue a Save; Save also runs when the
 * application closes. On connecting and on cancelAll, ShowDue picks the reminders whose time has
 * come and shows them as toasts on the main thread.
 */
using System.Collections;
using Engine.Objects;
using Engine.Routines;
using Engine.Running;
using Game.App;
using Game.Core;
using Game.Notifications;
using Services.StandIns;

namespace Services.Reminders;

/// <summary>
/// Keeps the game's reminders in a file. Nothing runs while the game is away, so those that came due are shown when it is back:
/// of a group that stacks, the latest.
/// </summary>
public sealed class RemindersStandIn : StandIn, IPluginObject
{
    [Field] private LoadOperation localization;

    /// <summary>
    /// The scheduleLock pairs the list with isChanged and is held briefly. The fileLock spans
    /// taking the list and writing it, so an older list cannot overwrite a newer one. Where both
    /// are needed, fileLock comes first.
    /// </summary>
    private readonly Lock scheduleLock = new(), fileLock = new();
    private List<Reminder> scheduled = [];
    private bool isChanged;
    private IPluginObject listener;

    /// <summary>What waits to be shown.</summary>
    public IReadOnlyList<Reminder> Scheduled => scheduled;

    protected override bool NeedsNetwork => false;

    /// <summary>
    /// Without the setting, reminders are allowed; the exact text "false" forbids them.
    /// </summary>
    private bool IsAllowed => Setting("allowed") != "false" && Condition is Condition.Working or Condition.Slow;
    private static string File => $"{DeviceInfo.UniqueId}.json";

    public object Call(string method, params object[] arguments)
    {
        switch (method)
        {
            case "areNotificationsEnabled": return IsAllowed;
            case "SetListener": listener = (IPluginObject)arguments[0]; break;
            case "schedule": Schedule((Dictionary<string, object>)arguments[0], (int)arguments[1]); break;
            // Of the cancelled reminders, those already due are still shown: with one due a minute
            // ago and one due in an hour, the first appears and the second is dropped.
            case "cancelAll": ShowDue(Replace([])); break;
            case "SetupChannelsDefinitions" or "SetupGroupDefinitions": break;
            default: throw new MissingMethodException(Name, method);
        }
        return null;
    }

    protected override void Connect()
    {
        Plugins.Register(NotificationsPlugin.Service, this);
        Plugins.Register(NotificationsPlugin.Bindings, this);
        Plugins.Register(NotificationsPlugin.OptionsBindings, this);
        Plugins.Register(NotificationsPlugin.SetupBindings, this);
        Application.Closed += Save;
        Later(() => ShowDue(Recall<List<Reminder>>(File, [])));
    }

    private void Schedule(Dictionary<string, object> data, int secondsDelay)
    {
        if (!IsAllowed) return;
        // A stackable reminder shares its group's name, another has its message id, so scheduling
        // the same id twice also shows just the latest once both are due.
        string stack = (string)(data["isStackable"] is true ? data["groupName"] : data["messageId"]);
        // Builds a new list instead of adding to the old one, which a Save on another thread may
        // be writing out.
        Replace([.. scheduled, new(Clock.UtcNow.AddSeconds(secondsDelay), (string)data["title"], (string)data["text"], (string)data["payload"], stack)]);
    }

    private List<Reminder> Replace(List<Reminder> reminders)
    {
        List<Reminder> former = scheduled;
        lock (scheduleLock) (scheduled, isChanged) = (reminders, true);
        Later(Save);
        return former;
    }

    private void Save()
    {
        lock (fileLock)
        {
            List<Reminder> reminders;
            // Takes the list and clears the mark in one step. If three reminders are scheduled
            // before the first Save runs, that one writes all three and the other two find nothing
            // to do.
            lock (scheduleLock) (reminders, isChanged) = (isChanged ? scheduled : null, false);
            if (reminders != null) Remember(File, reminders);
        }
    }

    private void ShowDue(List<Reminder> reminders) => MainThread.Post(() =>
    {
        // Latest first matters: DistinctBy in Show keeps the first of each stack, so of two in one
        // stack due at 10:00 and 12:00, the one of 12:00 stays.
        if (this != null) SharedRoutines.Start(Show([.. reminders.Where(static one => one.Due <= Clock.UtcNow).OrderByDescending(static one => one.Due)]));
    });

    private IEnumerator Show(Reminder[] latestFirst)
    {
        // Holds the toasts back until the localization has loaded.
        yield return localization.WaitForCompletionEnumerator();
        foreach (Reminder shown in latestFirst.DistinctBy(static one => one.Stack))
            StandInToast.Show("bell", shown.Title, shown.Text, () => Later(() => listener?.Call("onReceivedLocalNotification", shown.Payload)));
    }
}

/// <param name="Stack">Shared by reminders of which only the latest is shown.</param>
public sealed record Reminder(DateTime Due, string Title, string Text, string Payload, string Stack);
