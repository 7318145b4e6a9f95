using Game.Economy.Catalogue;
using Game.UI.Popups;

namespace Game.Economy;

/// <summary>Tells the player why a purchase came to nothing, if that was the store's doing.</summary>
public sealed class StoreTroubleNotice : DataAsset
{
    [Field] private Popup unreachablePopup;
    [Field] private Popup failedPopup;

    public void TellOf(TransactionResult result)
    {
        if (result.Trouble != StoreTrouble.None) Popup.Open(result.Trouble == StoreTrouble.Unreachable ? unreachablePopup : failedPopup);
    }
}
