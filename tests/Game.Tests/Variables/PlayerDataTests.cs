/*
 * Checks how the player's progress travels between the variables, the local store and cloud
 * snapshots. Start builds a run with the real player data and economy assets, and Data looks the
 * PlayerData asset up in the library on each use, so it needs a living run. FromVaultra takes a
 * snapshot in, ToVaultra gives one out, and VaultraSummary makes the short form that
 * TransientPlayerData reads.
 */
using System.Globalization;
using System.Text.Json;
using Engine.Content;
using Engine.Objects;
using Engine.Tests;
using Game.Persistence;
using Game.Players;
using Game.Tests.Economy;
using Game.Users;
using Game.Variables;
using Xunit;

namespace Game.Tests.Variables;

public class PlayerDataTests
{
    private static TestRun Start() => new(
    [
        ("assets/match.json", """{ "type": "PermanentCoinMovementEvent", "name": "PermanentCoinMovement" }"""),
        .. new[] { "player-data", "economy/products", "economy/contexts" }.Select(static name =>
            ($"assets/{name}.json", File.ReadAllText(Samples.PathOf($"../../../content/assets/{name}.json"))))
    ]);

    private static PlayerData Data => Library.Get<PlayerData>("PlayerData");

    /// <summary>
    /// Deserialized into object, each value is a JsonElement, as in data that has come over the
    /// wire. Its ToString gives the plain text that ToVaultra is compared with.
    /// </summary>
    private static Dictionary<string, object> ReadSample() =>
        JsonSerializer.Deserialize<Dictionary<string, object>>(File.ReadAllText(Samples.PathOf("player-data-cloud.json")));

    /// <summary>The cloud holds such snapshots: they must be read for ever, and come back the same.</summary>
    [Fact]
    public void ACloudSnapshotIsTakenOverAndGivenBackWordForWord()
    {
        using TestRun run = Start();
        Data.Load();
        int loads = 0, changes = 0;
        Data.OnLoad += () => loads++;
        Data.MaximumUnlockedLevel.OnValueChanged += _ => changes++;
        Dictionary<string, object> sample = ReadSample();
        Data.FromVaultra(sample, 1);
        // Taking a snapshot over raises OnLoad once and no change event of the level variable, so
        // listeners must use OnLoad to refresh.
        Assert.Equal((1, 0), (loads, changes));
        Assert.Equal(2, Data.ToursData.GetStars("Elsewhere_Tour1", 1));

        Dictionary<string, object> given = Data.ToVaultra();
        foreach ((string key, object json) in sample) Assert.Equal(json.ToString(), given[key]);

        // A key missing from the snapshot does not keep the earlier value: TotalStars goes to 0.
        sample.Remove("totalStars");
        Data.FromVaultra(sample, 1);
        Assert.Equal(0, Library.Get<IntVariable>("TotalStars").Value);
        // The tours are JSON within a string. An entry of this shape is refused, and the exception
        // reaches the caller.
        sample["tours"] = "{\"tours\":[{\"stars\":7}]}";
        Assert.Throws<JsonException>(() => Data.FromVaultra(sample, 1));
    }

    /// <summary>Neither an update that brings new variables nor a start that counts a session may bring the question of two saves.</summary>
    [Fact]
    public void OnlyWhatThePlayerDidCountsAsAChange()
    {
        using TestRun run = Start();
        Data.Load();
        Library.Get<IntVariable>("SessionCount").Value++;
        // An empty snapshot lacks every variable, and SessionCount has just gone up, yet neither
        // counts as a change. One step of CueSensitivity does.
        Assert.False(Data.HasChangedSince([]));
        Library.Get<IntVariable>("CueSensitivity").Value++;
        Assert.True(Data.HasChangedSince([]));
        Assert.False(Data.HasChangedSince(Data.ToVaultra()));
    }

    [Fact]
    public void ProgressIsThereAgainAfterARestart()
    {
        using TestRun run = Start();
        Data.MaximumUnlockedLevel.Value = 9;
        Data.Save();
        Data.Load();
        // Save comes before the first Load here, and the 9 does not survive: Load leaves the level
        // at 0. Load has to come first for progress to be kept.
        Assert.Equal(0, Data.MaximumUnlockedLevel.Value);

        Data.FromVaultra(ReadSample(), 1);
        Dictionary<string, object> before = Data.ToVaultra();
        Data.Clear();
        // A new service has nothing in memory from the old one, so the values must come from the
        // store. No Save is called in between, so FromVaultra's values have to get there without
        // it.
        PersistenceService.Implementation = DataAsset.Create<LocalPersistenceService>();
        Data.Load();
        Assert.Equal(before, Data.ToVaultra());
        Assert.Empty(run.Errors);

        // Somebody who logs in for the first time keeps what they played for.
        UserService.User = new Visitor("ann");
        PersistenceService.Implementation = DataAsset.Create<LocalPersistenceService>();
        Data.Load();
        // The 7 is the level from the sample, played before the user was set, and a Load for the
        // new user must still find it.
        Assert.Equal(7, Data.MaximumUnlockedLevel.Value);
    }

    [Fact]
    public void TheSummaryTellsTwoCopiesApart()
    {
        using TestRun run = Start();
        TestCatalogue.Install().Credit([TestCatalogue.Amount("cue:classic", 1), TestCatalogue.Amount("cue:modern", 1), TestCatalogue.Amount("coin", 1)]);
        Data.Load();
        Data.FromVaultra(ReadSample(), 1);
        string sent = JsonSerializer.Serialize(Data.VaultraSummary(null));

        TransientPlayerData copy = Library.Get<TransientPlayerData>("ServerPlayerData");
        // The coins come from the second dictionary, so 250 is expected and not the 1 credited
        // above. The 2 cues are the two credited products.
        copy.Init(JsonSerializer.Deserialize<Dictionary<string, object>>(sent), new() { ["coin"] = 250L });
        Assert.Equal((250, 2, 7, 6, 2), (copy.GetCoins(), copy.GetCues(), copy.GetLevels(), copy.GetStars(), copy.GetCrowns()));
        Assert.Equal("a-1", copy.GetTallyonUserId());
        // Init replaces what the copy held: with nothing given, the numbers fall to 0 and the
        // progress id to "Undefined".
        copy.Init([], []);
        Assert.Equal((0, 0, 0, "Undefined"), (copy.GetCoins(), copy.GetCues(), copy.GetLevels(), copy.GetProgressId()));

        PublicProgress seen = new();
        // The public part is a string of its own within the summary, and is read into an existing
        // object.
        SavedForm.Read((string)Data.VaultraSummary(null)["public_progression"], seen);
        Assert.Equal((62.5f, 31, 2), (seen.TotalAccuracy, seen.BallsPotted, seen.TotalCrowns));
    }

    [Theory]
    [InlineData("0", false)]
    [InlineData("none", false)]
    [InlineData("4.99", true)]
    public void PayersAreKnownInEveryLanguage(string medianPurchase, bool isPaying)
    {
        using TestRun run = Start();
        PlayerRecords.GetStringProperty = (_, _) => medianPurchase;
        CultureInfo usual = CultureInfo.CurrentCulture;
        // French writes decimals with a comma, so "4.99" is read as a number only if parsing
        // ignores the current culture. "none" is no number and means not paying.
        CultureInfo.CurrentCulture = new("fr-FR");
        Assert.Equal(isPaying, Data.IsPayingUser);
        CultureInfo.CurrentCulture = usual;
    }
}
