using System.Collections;
using Game.App;
using Game.Persistence;
using Game.UI.Popups;

namespace Game.StartUp;

/// <summary>Holds the start until all that was saved has been read: nobody plays on from nothing while their progress lies out of reach.</summary>
public sealed class ReadSavedDataOperation : LoadOperation
{
    [Field] private Popup errorPopup;

    protected override IEnumerator LoadInternalEnumerator()
    {
        while (PersistenceService.Implementation is LocalPersistenceService saved)
        {
            Task<bool> reading = saved.ReadAllDomains();
            while (!reading.IsCompleted) yield return null;
            if (reading.Result) break;
            yield return Popup.OpenUntilClosed(errorPopup);
        }
    }
}
