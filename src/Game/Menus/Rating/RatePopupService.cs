using Game.Debug;

namespace Game.Menus.Rating;

/// <summary>Asks for a rating with the game's own popup, and notes what comes of it.</summary>
[DebuggableClass("Rate Popup Service")]
public sealed class RatePopupService
{
    private static readonly PerRun<RatePopupService> instance = new(static () => new());

    private Action triggerCustomRatePopup;

    private RatePopupService() => DebugMenu.RegisterDebuggableObject(this);

    public static RatePopupService Instance => instance.Value;

    private static RatePopupSettings Settings => RatePopupSettings.Instance;

    public bool CanShowRatePopup() => Settings.ConditionsMet();

    public void RegisterNonNativePopupCallback(Action customRatePopupCallback) => triggerCustomRatePopup = customRatePopupCallback;

    [DebuggableAction("Force Show Rate Popup")]
    public void ShowRatePopup()
    {
        TriggerCustomPopup();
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
    private void TriggerCustomPopup() => triggerCustomRatePopup?.Invoke();

    [DebuggableAction("Clear last Shown")]
    private void ClearLastShownDate() => Settings.ClearLastShownDate();
}
