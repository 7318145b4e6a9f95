using System.Collections;
using Game.Core.Network;
using Game.UI.Popups;
using Game.Variables;

namespace Game.App.Upgrades;

/// <summary>Asks the player to get the newer version: once if it is only better, at every start if this one no longer serves.</summary>
public sealed class LoadUpgradePopupOperation : LoadOperation
{
    [Field] private Popup forceUpdatePopup;
    [Field] private AppUpgradeConfigVariable appUpgradeConfig;
    [Field] private BoolVariable didDismissUpgradePopup;
    [Field] private BoolVariable hasShownSuggestedUpgradePopup;

    protected override IEnumerator LoadInternalEnumerator()
    {
        AppUpgrade.Type type = appUpgradeConfig.Value.UpgradeType;
        bool isSuggestedNow = type == AppUpgrade.Type.Suggested && !hasShownSuggestedUpgradePopup.Value;
        if (isSuggestedNow) hasShownSuggestedUpgradePopup.Value = true;
        if (isSuggestedNow || type == AppUpgrade.Type.Forced) Popup.Open(forceUpdatePopup);
        // In an emergency its own popup is already there, and nobody can dismiss it.
        didDismissUpgradePopup.Value = !isSuggestedNow && type < AppUpgrade.Type.Forced;
        while (!didDismissUpgradePopup.Value) yield return null;
    }
}
