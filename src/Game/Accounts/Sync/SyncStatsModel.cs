namespace Game.Accounts.Sync;

/// <summary>What a player tells two saves apart by. Levels are counted from 0.</summary>
public readonly record struct SyncFigures(int Levels, int Stars, long Coins, long Cues, long Crowns);

/// <summary>The figures of one of the two saves in a conflict.</summary>
public sealed class SyncStatsModel : DataAsset
{
    /// <summary>Raised after every assignment, that of equal figures included.</summary>
    public event Action ValueChanged;

    public SyncFigures Figures
    {
        get;
        set
        {
            field = value;
            ValueChanged?.Invoke();
        }
    }
}
