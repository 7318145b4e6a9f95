/*
 * Carries out a request for a rating and passes the outcome to RatePopupSettings, which stores it.
 * A caller first asks CanShowRatePopup, then calls ShowRatePopup, which picks the native prompt or
 * the custom popup by the platform's order. The custom popup is opened by a callback that must be
 * registered beforehand, and its buttons come back through OnRateCallback and OnCancelCallback.
 */
using Game.Debug;

namespace Game.Menus.Rating;

/// <summary>Asks for a rating in the way that the platform allows, and notes what comes of it.</summary>
[DebuggableClass("Rate Popup Service")]
public sealed class RatePopupService
{
    private static readonly PerRun<RatePopupService> instance = new(static () => new());

    private readonly IRatePopup platform = new AndroidRatePopupImplementation();
    private Action triggerCustomRatePopup;

    private RatePopupService() => DebugMenu.RegisterDebuggableObject(this);

    public static RatePopupService Instance => instance.Value;

    private static RatePopupSettings Settings => RatePopupSettings.Instance;

    public bool CanShowRatePopup() => Settings.ConditionsMet();

    public void RegisterNonNativePopupCallback(Action customRatePopupCallback) => triggerCustomRatePopup = customRatePopupCallback;

    /// <summary>
    /// Does not check the conditions itself, so the debug action asks even when CanShowRatePopup
    /// would say no.
    /// </summary>
    [DebuggableAction("Force Show Rate Popup")]
    public void ShowRatePopup()
    {
        switch (platform.RatePopupOrder)
        {
            case RatePopupOrder.None: break;
            case RatePopupOrder.OnlyNative: platform.ShowRatePopup(); break;
            // The guard itself shows the native prompt. If it returns false, control falls to the
            // next case, which opens the custom popup.
            case RatePopupOrder.NativeFirstCustomNext when platform.ShowRatePopup(): break;
            case RatePopupOrder.NativeFirstCustomNext or RatePopupOrder.OnlyCustom: TriggerCustomPopup(); break;
            default: throw new ArgumentOutOfRangeException(nameof(platform.RatePopupOrder));
        }
        // Starts the waiting interval and raises the version's count, whichever case ran.
        Settings.OnRatePopupShown();
    }

    [DebuggableAction("Force Rate Action")]
    public void OnRateCallback()
    {
        Settings.UserRated();
        Application.OpenAddress(Settings.GetRateURL());
    }

    public void OnCancelCallback() => Settings.UserCanceled();

    [DebuggableAction("Force Trigger Custom Rate Popup")]
    public void TriggerCustomPopup() => triggerCustomRatePopup?.Invoke();

    [DebuggableAction("Clear last Shown")]
    private void ClearLastShownDate() => Settings.ClearLastShownDate();
}
