/*
 * Wraps the services library's rating prompt in a scene behaviour with one current instance.
 * Initialize publishes that instance, takes the implementation from ServicesLibrary and starts it
 * with the subclass's settings and a set of callbacks. Those callbacks then keep IsShowingPopup
 * and the stored count up to date. Callers go through ShowPopupOnConditions or the thin forwarding
 * methods, which do nothing when the library is absent. GameRate supplies the concrete texts and
 * limits.
 */
using Game.Persistence;

namespace Game.Menus.NativeServices;

/// <summary>Starts the library's rate prompt, and counts how often it was shown. The game's own rate popup is another matter.</summary>
public abstract class RateManager : Behaviour
{
    private const string keyNumShownInVersion = "rate_num_shown_version_";

    private static readonly PerRun<RateManager> instance = new();

    /// <summary>Nothing on a device without the library.</summary>
    private RateImplementation implementation;

    public static RateManager Instance => instance.Value;

    public bool IsShowingPopup { get; private set; }
    public int NumPopupsShownInCurrentVersion => Preferences.Get<int>(CountKey);

    private string CountKey => keyNumShownInVersion + GetVersionString();

    /// <summary>Leaves it to the library whether the prompt comes.</summary>
    public void ShowPopupOnConditions(string identifier = null)
    {
        if (implementation == null || !RateIsEnabled() || !ConditionsAreMet()) return;
        // This is a first estimate, taken before the library is asked. The callbacks are queued
        // rather than run at once, so they overwrite it later: true as the prompt appears, false
        // once it is dismissed.
        IsShowingPopup = implementation.CanShowRatePopup();
        if (identifier == null) implementation.ShowRatePopup();
        else implementation.ShowRatePopupWithId(identifier);
    }

    public void Disable() => implementation?.Disable();
    public void Enable() => implementation?.Enable();
    public void ExperienceCompleted() => implementation?.ExperienceCompleted();
    public bool RequestIgnoreAppOnBackgroundOnce() => implementation?.RequestIgnoreAppOnBackgroundOnce() ?? false;
    public void SetNativeLogsEnabled(bool isEnabled) => implementation?.SetLogsEnabled(isEnabled);

    protected abstract RateSettings GetSettings();
    protected abstract string GetVersionString();
    protected virtual bool RateIsEnabled() => true;
    protected virtual bool ConditionsAreMet() => true;
    protected virtual void CustomRatePopupBehaviour(Action rateBehaviour, Action cancelBehaviour) { }

    protected virtual void OnPopupShown()
    {
        IsShowingPopup = true;
        // The key ends in the version string, so each version has its own count. With 1 stored,
        // this writes 2.
        Preferences.Set(CountKey, NumPopupsShownInCurrentVersion + 1);
    }

    protected virtual void OnPopupDismissed() => IsShowingPopup = false;

    protected override void Initialize()
    {
        instance.Value = this;
        implementation = ServicesLibrary.Rate;
        RateSettings settings = GetSettings();
        // The library may call back on any thread, so whatever touches this object goes through
        // Queue. The last callback is null for a native popup; otherwise it leads to
        // CustomRatePopupBehaviour.
        implementation?.StartWithDelegate(settings, new(
            WillAppear: () => this.Queue(() => IsShowingPopup = true),
            DidAppear: () => this.Queue(OnPopupShown),
            WillDisappear: static () => { },
            DidDisappear: () => this.Queue(OnPopupDismissed),
            ShowRatePopup: settings.WillUseNativePopup ? null : (rate, cancel) => this.Queue(() => CustomRatePopupBehaviour(rate, cancel))));
    }

    protected override void Teardown() => instance.Value = null;
}

public sealed class GameRate : RateManager
{
    /// <summary>
    /// The cast gives null while no manager is set, and throws if the current one is another
    /// subclass.
    /// </summary>
    public static new GameRate Instance => (GameRate)RateManager.Instance;

    protected override string GetVersionString() => "versionString";

    protected override RateSettings GetSettings() => new(
        WillUseNativePopup: true, new("rate_descr", "rate_invite", "rate_later", "rate_ok"), QuestionLimitPerVersion: 1, MinimumActiveTimePerSession: 100,
        MinimumSessionStarts: 2, MinimumDaysInterval: 0, MinimumPositiveExperiences: 0, ShouldUseIOSNativePopup: false);
}
