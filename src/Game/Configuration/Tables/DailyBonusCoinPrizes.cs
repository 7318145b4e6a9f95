namespace Game.Configuration.Tables;

/// <summary>The amounts of coins that a daily bonus may hold, each as likely as the others.</summary>
[TableSchema("dailyBonusCoinPrizes", typeof(DailyBonusCoinPrize))]
public sealed class DailyBonusCoinPrizes : Table<string, DailyBonusCoinPrize>;

public sealed class DailyBonusCoinPrize
{
    [PrimaryKey] public string Key { get; private set; }
    public int CoinsReward { get; private set; }
}
