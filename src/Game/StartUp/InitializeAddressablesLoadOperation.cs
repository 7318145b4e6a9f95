using System.Collections;
using Game.App;
using Game.App.Content;
using Game.UI.Popups;

namespace Game.StartUp;

/// <summary>Brings back the content that this device has downloaded.</summary>
public sealed class InitializeAddressablesLoadOperation : LoadOperation
{
    private const float Patience = 10;

    [Field] private KVAddressablesInit addressablesInit;
    [Field] private KVAddressablesController kvAddressablesController;
    [Field] private Popup errorPopup;

    protected override IEnumerator LoadInternalEnumerator()
    {
        addressablesInit.Initialize();
        float limit = Time.Now + Patience; // time for which the window was minimised does not count
        do yield return null; // the loading screen, too, needs a frame to come up, and would close a popup that is there before
        while (!kvAddressablesController.Initialized && !kvAddressablesController.HasFailed && Time.Now < limit);
        if (kvAddressablesController.Initialized) yield break;
        Log.Error("The downloaded content cannot be opened. The game goes on with the content that came with it.");
        yield return Popup.OpenUntilClosed(errorPopup);
    }
}
