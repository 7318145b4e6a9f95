/*
 * Plays the game with one configuration table spoiled at a time and checks that the player still
 * gets along the road. Spoil builds the faulty text from the real file, PlayedGame takes it in
 * place of that file, and WalkTo then leads a Wayfarer from level to level. The short theory tries
 * chosen pairs of table and slip; the explicit one tries each file with each slip. The last theory
 * spoils a file of A/B tests instead and reads a single value back.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using Engine.Content;
using Engine.Scenes;
using Engine.Tests.Content;
using Game.Configuration;
using Game.Configuration.ABTests;
using Game.Configuration.Tables;
using Game.Levels;
using Game.Matches;
using Game.Players.Sessions;
using Game.Progression.Boxes;
using Game.Tests.Map;
using Game.Tests.Road;
using Xunit;

namespace Game.Tests;

/// <summary>A table that cannot be read, or lacks rows, costs what stands in it and never bars the way.</summary>
public sealed class BrokenTableTests
{
    private const string Folder = "configuration/Production";
    /// <summary>
    /// Torn and Empty stand for a whole file, and Odd, Even and Short tell Spoil what to leave out.
    /// Negative, Huge and Nameless are JSON literals that it parses and puts into columns, so they
    /// have to stay valid JSON.
    /// </summary>
    private const string Torn = "{ torn", Empty = "[]", Odd = "odd rows", Even = "even rows", Short = "short rows", Negative = "-1", Huge = "2147483647", Nameless = "null";

    /// <summary>
    /// The range cuts the six characters of "table_" off, so "table_ecl.products.json" becomes
    /// "ecl.products"; Spoil and the tests put them back.
    /// </summary>
    public static TheoryData<string, string> EverySlip =>
        [.. from file in Directory.GetFiles(FolderOnDisk)
            from slip in new[] { Torn, Empty, Odd, Even, Short, Negative, Huge, Nameless }
            select (Path.GetFileNameWithoutExtension(file)[6..], slip)];

    private static string FolderOnDisk => Path.Combine(PlayedGame.Repository, "content", Folder);

    [Theory]
    [InlineData("interstitialAdPlacementsConfigs", Torn)]
    [InlineData("sagaMapSettings", Torn)]
    [InlineData("worldTourSettings", Torn)]
    [InlineData("cueBallPotRuleABTest", Empty)]
    [InlineData("ecl.bundle_products", Torn)]
    [InlineData("ecl.products", Even)]
    [InlineData("livesToPlay", Negative)]
    [InlineData("levelUnlockables", Huge)]
    [InlineData("ecl.products", Nameless)]
    public void TheRoadGoesOn(string table, string slip)
    {
        using PlayedGame game = new(files: [PlayedGame.DailyBonus(enabled: true), ($"{Folder}/table_{table}.json", Spoil(table, slip))]);
        game.ExpectErrors("");
        game.StartAt(8);
        PlayedMap.Player.CollectedCitiesRewards.Value = 0;
        Library.Get<SessionCountIntVariable>("SessionCount").Value = 2; // a daily box is due
        Wayfarer wayfarer = new(1);
        WalkTo(game, wayfarer, 10);
        if (Wayfarer.IsThere("ShopButton")) wayfarer.Send("ShopButton", "Back");
        WalkTo(game, wayfarer, 10);

        // A broken "ecl." table must leave level 9 out of the collected rewards, while with the
        // other tables it has to be in.
        bool isBoxFilled = !table.StartsWith("ecl."); // if not, it stays due
        Assert.Equal(isBoxFilled, Library.Get<MidCityRewardCollection>("CollectedMidCityRewards").Value.Contains(9));
        Assert.Equal("World1", WorldLayoutService.Instance.WorldLayoutData.Name);
    }

    /// <summary>The same for each table in each way, with the first level, a defeat and a purchase.</summary>
    [Theory(Explicit = true)]
    [MemberData(nameof(EverySlip))]
    public void TheWholeRoadGoesOn(string table, string slip)
    {
        using PlayedGame game = new(files: [PlayedGame.DailyBonus(enabled: true), ($"{Folder}/table_{table}.json", Spoil(table, slip))]);
        game.ExpectErrors("");
        game.StartAt(1);
        // With RestsAt out of reach the wayfarer doesn't stop at a level, so Follow goes on until
        // a shot can be made.
        Wayfarer wayfarer = new(1) { RestsAt = int.MaxValue };
        game.Follow(wayfarer, static () => Wayfarer.CanShoot);
        // The defeat is set rather than played; WalkTo then has to get to level 2 in spite of it.
        MatchVariables.Instance.CurrentMatchState.Value = MatchState.LossOutOfTurns;
        WalkTo(game, wayfarer, 2);

        game.StartAt(8);
        PlayedMap.Player.ForgetSagaMapVisits();
        SceneManager.Load("Map");
        game.Play(1);
        WalkTo(game, wayfarer, 10);
        // With the products themselves spoiled, the shop is only opened and left; with another
        // table the purchase has to go through.
        if (Wayfarer.IsThere("ShopButton"))
            wayfarer.Send(table == "ecl.products" ? ["ShopButton", "Back"] : ["ShopButton", "CoinsHandful/Buy", "StoreSheet/Buy", "PurchaseCompletePopup/Main"]);
        WalkTo(game, wayfarer, 10);
    }

    [Theory]
    [InlineData(Torn)]
    [InlineData("""[{ "test": "LivesToPlay_ConsumableCosts_v1" }]""")]
    [InlineData("""[{ "test": "A", "column": "rechargeIntervalSeconds", "pk": { "key": "default" }, "group_values": {"Control": "soon"} }]""")]
    public void WhereAReleaseSpoilsTheTestsOfATableTheFormerOnesStandIn(string text)
    {
        const string file = "table_+abtest+livesToPlay.json";
        using PlayedGame game = new();
        game.ExpectErrors(file);
        ContentFiles.Replace(null, new MemoryContent(($"{Folder}/{file}", text)));
        game.PlayToMap();
        ABTestService.SetUserGroups(("LivesToPlay_ConsumableCosts_v1", "groupA"));
        // None of the texts above holds 900, so the value can't come from the spoiled file.
        Assert.Equal(900, ConfigurationService.Get<LivesToPlay>()["default"].RechargeIntervalSeconds);
    }

    private static void WalkTo(PlayedGame game, Wayfarer wayfarer, int level)
    {
        // Follow stops either at rest or in a match. A match is won outright and the walk goes on;
        // rest is asked for first, so that nothing more is won at the goal.
        wayfarer.RestsAt = level;
        while (true)
        {
            game.Follow(wayfarer, () => wayfarer.IsResting || Wayfarer.CanShoot);
            if (wayfarer.IsResting) return;
            GameplayService.Instance.CurrentMatch.WinMatch();
        }
    }

    /// <summary>The columns with numbers, or texts, that are neither the row's key nor another's.</summary>
    private static string[] ValuesIn(JsonObject row, JsonValueKind kind) =>
        [.. from column in row.Skip(1) where column.Value?.GetValueKind() == kind && !column.Key.EndsWith("id") select column.Key];

    private static string Spoil(string table, string slip)
    {
        if (slip is Torn or Empty) return slip;
        string text = File.ReadAllText(Path.Combine(FolderOnDisk, $"table_{table}.json"));
        // The parser rejects comments and trailing commas unless told otherwise, and the files may
        // have them.
        JsonArray rows = (JsonArray)JsonNode.Parse(text, documentOptions: new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true });
        // Indexes start at 0, so Odd keeps the second and fourth rows and Even the first and
        // third. A table of one row is empty after Odd.
        if (slip is Odd or Even) return $"[{string.Join(',', rows.Where((_, index) => index % 2 == (slip == Odd ? 1 : 0)))}]";
        foreach (JsonObject row in rows.Cast<JsonObject>())
        {
            // Short takes the last column, which in a row of one column is the key. ValuesIn
            // returns a finished array, so the row can be changed while looping, and the slip is
            // parsed anew each time because a node can have only one parent.
            if (slip == Short) row.Remove(row.Last().Key);
            else foreach (string column in ValuesIn(row, slip == Nameless ? JsonValueKind.String : JsonValueKind.Number)) row[column] = JsonNode.Parse(slip);
        }
        return rows.ToJsonString();
    }
}
