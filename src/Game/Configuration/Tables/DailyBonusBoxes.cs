namespace Game.Configuration.Tables;

/// <summary>The boxes of the daily bonus, opened in turn: the first row on odd days of a streak, the second on even ones.</summary>
[TableSchema("dailyBonusBoxes", typeof(DailyBonusBoxe))]
public sealed class DailyBonusBoxes : Table<string, DailyBonusBoxe>;

public sealed class DailyBonusBoxe
{
    [PrimaryKey] public string Key { get; private set; }
    public int NumPrizes { get; private set; }
    /// <summary>From 0 to 1.</summary>
    public float FirstPrizeCoinChance { get; private set; }
}
