/*
 * Loads a multiplier table beside the test catalogue, then checks the multiplied entry fee and the
 * coins given or taken to settle its difference from the catalogue's fee.
 */
using Engine.Content;
using Engine.Objects;
using Engine.Tests;
using Game.Economy;
using Xunit;
using static Game.Tests.Economy.TestCatalogue;

namespace Game.Tests.Economy;

public class EntryFeeTests
{
    /// <summary>The catalogue's fee is 30 coins; the difference is settled if the player has the changed fee.</summary>
    [Theory]
    [InlineData("Multiplier1", 24, 24, 30)]
    [InlineData("Multiplier1", 24, 23, 23)]
    [InlineData("Multiplier2", 37, 37, 30)]
    [InlineData("Multiplier2", 37, 36, 36)]
    [InlineData("None", 30, 50, 50)]
    public void AChangedFeeIsSettled(string value, int fee, long coins, long afterwards)
    {
        using TestRun run = new();
        Install(("entryFeeMultiplier", $$"""[ { "key": "default", "value": "{{value}}", "multiplier1": 0.8, "multiplier2": 1.25 } ]"""))
            .Credit([Amount("coin", coins)]);
        EntryFeeMultiplierEntityObserver multiplier = DataAsset.Create<EntryFeeMultiplierEntityObserver>();
        SavedForm.Read("""{ "entityKey": "default" }""", multiplier);

        // 30 * 0.8 is 24; 30 * 1.25 is 37.5, which is cut to 37.
        Assert.Equal(fee, multiplier.GetMultipliedValue(30));
        // 24 coins are raised by 6 and 37 lowered by 7, both to 30; with one coin less than the
        // changed fee nothing is settled.
        multiplier.CheckIfNeedCompensation(["buy_undos"]);
        Assert.Equal(afterwards, EconomyWrapper.GetProductAmountInWallet("coin"));
    }
}
