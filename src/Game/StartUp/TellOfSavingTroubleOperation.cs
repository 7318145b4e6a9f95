using System.Collections;
using Game.App;
using Game.Core;
using Game.Persistence;
using Game.States;
using Game.UI.Popups;

namespace Game.StartUp;

/// <summary>Tells the player that saved progress was damaged, and, once in a run, that new progress cannot be written.</summary>
public sealed class TellOfSavingTroubleOperation : LoadOperation
{
    [Field] private Popup damagedPopup;
    [Field] private Popup unwritablePopup;

    protected override IEnumerator LoadInternalEnumerator()
    {
        if (PersistenceService.Implementation is not LocalPersistenceService saved) yield break;
        if (saved.HasLostProgress) yield return Popup.OpenUntilClosed(damagedPopup);
        CoroutineSurrogate.StartCoroutine(TellOnMap(saved.WriteFailed));
    }

    private IEnumerator TellOnMap(Task writeFailed)
    {
        yield return writeFailed;
        while (!StateIdentifiers.MainMenuState.IsFocused) yield return null;
        Popup.Open(unwritablePopup);
    }
}
