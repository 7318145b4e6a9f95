/*
 * Decides when the player may be asked for a rating, asks, and keeps the count in a file for each
 * device. StartWithDelegate must come first: it sets the limits and callbacks and queues the
 * reading of the record. ShowRatePopup then checks the limits, counts the question and opens
 * either a RateSheet or the game's own prompt. Both prompts get Rate and Dismiss, and Dismiss ends
 * the question.
 */
using Engine.Interface;
using Engine.Objects;
using Engine.Running;
using Game.Core;
using Game.Localization;
using Game.Menus.NativeServices;
using Services.StandIns;

namespace Services.NativeLibrary;

/// <summary>The library's own rate prompt. It asks only within the limits that it was started with.</summary>
public sealed class RateStandIn : StandIn, RateImplementation
{
    private RateSettings settings;
    private RateCallbacks callbacks;
    /// <summary>
    /// Null until the file was read, and CanShowRatePopup refuses until then. Changes replace the
    /// whole record.
    /// </summary>
    private volatile Record record;
    private double activeSince;
    private bool isEnabled = true, ignoresBackground, isAsking;

    private static string File => $"{DeviceInfo.UniqueId}.json";

    public void StartWithDelegate(RateSettings settings, RateCallbacks callbacks)
    {
        (this.settings, this.callbacks, activeSince) = (settings, callbacks, Clock.Seconds);
        Application.Paused += OnPaused;
        Later(() =>
        {
            Record kept = Recall(File, new Record());
            // Sessions and experiences go on across versions, but Asked counts within one: 2
            // questions kept from "1.0" become 0 when "1.1" starts. The empty version of a new
            // record starts at 0 as well.
            Keep(kept with { Sessions = kept.Sessions + 1, Version = Application.Version, Asked = kept.Version == Application.Version ? kept.Asked : 0 });
        });
    }

    /// <summary>
    /// Every limit must hold. LastAsked begins at the year 1, so the interval does not hold up a
    /// first question. Duration drops the sign, so with a minimum of 3 days, a last question 4 days
    /// ahead of a clock that was set back passes like one 4 days ago.
    /// </summary>
    public bool CanShowRatePopup() =>
        isEnabled && !isAsking && Condition is Condition.Working or Condition.Slow && record is { } known
        && known.Asked < settings.QuestionLimitPerVersion
        && known.Sessions >= settings.MinimumSessionStarts
        && known.Experiences >= settings.MinimumPositiveExperiences
        && (Clock.UtcNow - known.LastAsked).Duration().TotalDays >= settings.MinimumDaysInterval
        && Clock.Seconds - activeSince >= settings.MinimumActiveTimePerSession;

    public bool ShowRatePopup()
    {
        if (!CanShowRatePopup()) return false;
        // Blocks a second prompt until Dismiss, so a prompt of the game's own has to call Rate or
        // Dismiss in the end.
        isAsking = true;
        // Counts the question when it is put, whatever the player answers.
        Keep(record with { Asked = record.Asked + 1, LastAsked = Clock.UtcNow });
        Later(callbacks.WillAppear + callbacks.DidAppear);
        if (callbacks.ShowRatePopup == null) StandInSheet.Open<RateSheet>(nameof(RateSheet)).Show(settings.Texts, Rate, Dismiss);
        else Later(() => callbacks.ShowRatePopup(Rate, Dismiss));
        return true;
    }

    public bool ShowRatePopupWithId(string identifier) => ShowRatePopup();
    public void Disable() => isEnabled = false;
    public void Enable() => isEnabled = true;
    /// <summary>
    /// Reads the record inside the queue, behind the reading that StartWithDelegate queued, so that
    /// record is there by then.
    /// </summary>
    public void ExperienceCompleted() => Later(() => Keep(record with { Experiences = record.Experiences + 1 }));
    public bool RequestIgnoreAppOnBackgroundOnce() => ignoresBackground = true;
    public void SetLogsEnabled(bool isEnabled) { }

    protected override void Connect() => ServicesLibrary.Rate = this;

    /// <summary>
    /// Coming back restarts the active time, unless one return was excused. Active since 100 and
    /// back at 400, it counts from 400, or still from 100 if excused; the excuse is used up either
    /// way.
    /// </summary>
    private void OnPaused(bool paused)
    {
        if (paused) return;
        if (!ignoresBackground) activeSince = Clock.Seconds;
        ignoresBackground = false;
    }

    private void Rate()
    {
        Application.OpenAddress(WebsiteStandIn.Placeholder + "rate");
        Dismiss();
    }

    private void Dismiss()
    {
        isAsking = false;
        Later(callbacks.WillDisappear + callbacks.DidDisappear);
    }

    private void Keep(Record changed)
    {
        record = changed;
        // Writes what the field holds when its turn comes, so a write that waited saves the newest
        // record.
        Later(() => Remember(File, record));
    }

    /// <param name="Asked">How often in this version.</param>
    private sealed record Record(int Sessions = 0, int Experiences = 0, string Version = "", int Asked = 0, DateTime LastAsked = default);
}

public sealed class RateSheet : StandInSheet
{
    [Field] private Label heading, message;
    [Field] private Button rateButton, laterButton;

    private Action later;

    /// <summary>
    /// Cancelling and the later button take the same way, so both end the question through Dismiss.
    /// </summary>
    public override void Cancel() => Close(later);

    internal void Show(RateTexts keys, Action rate, Action later)
    {
        this.later = later;
        heading.Text = LocalizationService.GetLocalizedText(keys.Title);
        message.Text = LocalizationService.GetLocalizedText(keys.Message);
        rateButton.GetComponentInChildren<Label>().Text = LocalizationService.GetLocalizedText(keys.OkButton);
        laterButton.GetComponentInChildren<Label>().Text = LocalizationService.GetLocalizedText(keys.LaterButton);
        rateButton.OnClick.Add(() => Close(rate));
        laterButton.OnClick.Add(Cancel);
    }
}
