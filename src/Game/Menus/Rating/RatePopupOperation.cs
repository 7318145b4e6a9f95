using System.Collections;
using Game.App;
using Game.Players.Sessions;
using Game.UI.Popups;
using Game.Variables;

namespace Game.Menus.Rating;

/// <summary>Asks for a rating on the way back to the map, if the moment is right.</summary>
public sealed class RatePopupOperation : LoadOperation
{
    [Field] private RatePopup ratePopup;
    [Field] private PopupPace pace;
    [Field] private AppSessionOperation appSessionOperation;
    [Field] private LastShownRatePopupVariable lastShownRatePopupVariable;

    protected override void OnAssetEnabled()
    {
        RatePopupService.Instance.RegisterNonNativePopupCallback(() => ratePopup.Open());
        appSessionOperation.OnNewSessionStartedEvent += CountSession;
    }

    protected override void OnAssetDisabled() => appSessionOperation.OnNewSessionStartedEvent -= CountSession;

    protected override IEnumerator LoadInternalEnumerator()
    {
        if (lastShownRatePopupVariable.Value is { } lastShown) RatePopupSettings.Instance.OverrideLastShowDate(lastShown);
        if (!RatePopupService.Instance.CanShowRatePopup() || !pace.TryTakeTurn()) yield break;
        RatePopupService.Instance.ShowRatePopup();
        lastShownRatePopupVariable.Value = Clock.UtcNow;
    }

    private static void CountSession() => RatePopupSettings.Instance.IncreaseSessionStarted();
}

/// <summary>When the player was last asked. It travels with the progress, and holds over the device's own record.</summary>
public sealed class LastShownRatePopupVariable : DateTimeVariable;
