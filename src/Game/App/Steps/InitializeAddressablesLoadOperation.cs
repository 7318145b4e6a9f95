/*
 * Starts opening the downloaded content and waits for the controller to report it; if time runs
 * out, loading goes on after the player closes an error popup.
 */
using System.Collections;
using Game.App.Content;
using Game.UI.Popups;

namespace Game.App.Steps;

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
        // A point in real time: begun at 42 seconds, the wait gives up at 52.
        float limit = Time.RealNow + Patience;
        while (!kvAddressablesController.Initialized && Time.RealNow < limit) yield return null;
        // The loop also ends when time is up, so the outcome is asked again.
        if (kvAddressablesController.Initialized) yield break;
        Log.Error("The downloaded content cannot be opened. The game goes on with the content that came with it.");
        yield return Popup.OpenUntilClosed(errorPopup);
    }
}
