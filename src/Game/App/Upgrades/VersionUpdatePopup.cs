using Game.Configuration.Tables;
using Game.Core.Network;
using Game.Localization;
using Game.UI.Popups;
using Game.Variables;

namespace Game.App.Upgrades;

/// <summary>Leads to where the newer version can be had. Whoever must update cannot close it.</summary>
public sealed class VersionUpdatePopup : Popup
{
    [Field] private AppUpgradeConfigVariable appUpgradeConfig;
    [Field] private SceneObject closeButton;
    [Field] private BoolVariable didDismissUpgradePopup;
    [Field] private StoreLinksConfigurationObserver storeLinks;
    /// <summary>Holds even when the tables cannot be read.</summary>
    [Field] private string emergencyStoreLink = "";

    private AppUpgrade.Type UpgradeType => appUpgradeConfig.Value.UpgradeType;

    public override void ShowPopup()
    {
        closeButton.SetActive(UpgradeType < AppUpgrade.Type.Forced);
        if (UpgradeType == AppUpgrade.Type.Emergency) KeepAuthoredTexts();
        base.ShowPopup();
    }

    public override void ClosePopup() => ClosePopup(() => didDismissUpgradePopup.Value = true);

    public void OnUpdateButtonPressed() =>
        Application.OpenAddress(UpgradeType == AppUpgrade.Type.Emergency ? emergencyStoreLink : storeLinks.Entity?.Appstore);

    /// <summary>The newest texts may be what this version cannot read.</summary>
    private void KeepAuthoredTexts()
    {
        foreach (LocalizedText text in GetComponentsInChildren<LocalizedText>(true)) text.Enabled = false;
    }
}
