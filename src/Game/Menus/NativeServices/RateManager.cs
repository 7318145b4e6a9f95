using Game.Persistence;

namespace Game.Menus.NativeServices;

/// <summary>Starts the library's rate prompt, and counts how often it was shown. The game's own rate popup is another matter.</summary>
public abstract class RateManager : Behaviour
{
    private const string keyNumShownInVersion = "rate_num_shown_version_";

    private static readonly PerRun<RateManager> instance = new();

    public static RateManager Instance => instance.Value;

    /// <summary>The prompt itself, for all that is not asked here; nothing on a device without the library.</summary>
    public RateImplementation Implementation { get; private set; }
    public bool IsShowingPopup { get; private set; }
    public int NumPopupsShownInCurrentVersion => Preferences.Get<int>(CountKey);

    private string CountKey => keyNumShownInVersion + GetVersionString();

    /// <summary>Leaves it to the library whether the prompt comes.</summary>
    public void ShowPopupOnConditions(string identifier = null)
    {
        if (Implementation == null || !RateIsEnabled() || !ConditionsAreMet()) return;
        IsShowingPopup = Implementation.CanShowRatePopup();
        if (identifier == null) Implementation.ShowRatePopup();
        else Implementation.ShowRatePopupWithId(identifier);
    }

    protected abstract RateSettings GetSettings();
    protected abstract string GetVersionString();
    protected virtual bool RateIsEnabled() => true;
    protected virtual bool ConditionsAreMet() => true;
    protected virtual void CustomRatePopupBehaviour(Action rateBehaviour, Action cancelBehaviour) { }

    protected virtual void OnPopupShown()
    {
        IsShowingPopup = true;
        Preferences.Set(CountKey, NumPopupsShownInCurrentVersion + 1);
    }

    protected virtual void OnPopupDismissed() => IsShowingPopup = false;

    protected override void Initialize()
    {
        instance.Value = this;
        Implementation = ServicesLibrary.Rate;
        RateSettings settings = GetSettings();
        Implementation?.StartWithDelegate(settings, new(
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
    public static new GameRate Instance => (GameRate)RateManager.Instance;

    protected override string GetVersionString() => "versionString";

    protected override RateSettings GetSettings() => new(
        WillUseNativePopup: true, new("rate_descr", "rate_invite", "rate_later", "rate_ok"), QuestionLimitPerVersion: 1, MinimumActiveTimePerSession: 100,
        MinimumSessionStarts: 2, MinimumDaysInterval: 0, MinimumPositiveExperiences: 0, ShouldUseIOSNativePopup: false);
}
