using Game.States;

namespace Game.UI.Popups;

/// <summary>
/// Keeps the popups that nobody asked for rare: a visit to the map has room for one, and the next visits for none.
/// Whoever is refused notes nothing, and asks again another time.
/// </summary>
public sealed class PopupPace : DataAsset
{
    [Field] private int quietVisits;

    private int visitsUntilNextTurn;
    private bool isNextTurnKept;

    /// <summary>Whether the caller's popup may come. The way to the map counts as part of the visit.</summary>
    /// <param name="comesOnce">For a popup that comes once in a player's life: if it is refused, the next turn is kept for it.</param>
    public bool TryTakeTurn(bool comesOnce = false)
    {
        if (visitsUntilNextTurn > 0 || isNextTurnKept && !comesOnce)
        {
            isNextTurnKept |= comesOnce;
            return false;
        }
        isNextTurnKept = false;
        TakeTurn();
        return true;
    }

    /// <summary>For a popup that comes in any case: the others then stand back.</summary>
    public void TakeTurn() => visitsUntilNextTurn = 1 + quietVisits;

    /// <summary>For a reward that fills this visit: the others stand back until the next.</summary>
    public void TakeVisit() => visitsUntilNextTurn = Math.Max(visitsUntilNextTurn, 1);

    protected override void OnAssetEnabled() => StateIdentifiers.SagaMapState.Subscribe(this, StateEventType.OnExit, CountVisit);

    private void CountVisit()
    {
        if (visitsUntilNextTurn <= 0) isNextTurnKept = false; // nobody came for it
        visitsUntilNextTurn--;
    }
}
