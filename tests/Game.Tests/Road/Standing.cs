/*
 * Takes a snapshot of what a player owns and has achieved, as amounts by product and a set of text
 * marks. Now gathers it from the running game, once IsKnown says that the data is there. ToString
 * and Parse carry it as one line of text, which also serves for comparing two snapshots.
 */
using Engine.Content;
using Game.Economy.Wallets;
using Game.Persistence;
using Game.Progression.Boxes;
using Game.Progression.Cities;
using Game.Progression.Crowns;
using Game.Variables;
using static Game.Tests.Matches.PlayedMatch;

namespace Game.Tests.Road;

/// <summary>All that a player has earned.</summary>
/// <param name="Wallet">Without lives, which come and go by themselves.</param>
/// <param name="Marks">By which the game knows what was won, and what it has given.</param>
internal sealed record Standing(SortedDictionary<string, long> Wallet, SortedSet<string> Marks)
{
    /// <summary>
    /// Names of saved flags, which become marks unchanged.
    /// </summary>
    private static readonly string[] gifts =
        ["HasStartingWallet", "HasAwardedLoginReward", "HasCreditedFTUEUndo", "HasCreditedFTUEAimBoost", "HasCreditedFTUEReposition"];

    public static bool IsKnown => Player.HasLoadedOnce && WalletServiceProvider.Implementation is LocalWallet;

    /// <summary>
    /// Builds new collections at each call, so a caller may remove marks from its own snapshot.
    /// Products with an amount of zero are left out.
    /// </summary>
    public static Standing Now => new(
        new(WalletServiceProvider.Implementation.GetAllAmounts()
            .Where(static owned => owned.Amount > 0 && owned.Product.TextId != "life")
            .ToDictionary(static owned => owned.Product.TextId, static owned => owned.Amount)),
        [
            .. gifts.Where(static gift => Library.Get<BoolVariable>(gift).Value),
            .. DailyBox,
            .. Numbered("level", 36, static level => level <= Player.MaximumUnlockedLevel.Value),
            .. Numbered("star", 108, static star => star <= Library.Get<IntVariable>("TotalStars").Value),
            .. Numbered("crown", 36, static crown => crown <= CrownsService.Instance.TotalEarnedCrowns),
            .. Numbered("prize", 25, Player.StarRoadData.IsStarRoadPrizeCollected),
            .. Numbered("box", 36, Library.Get<MidCityRewardCollection>("CollectedMidCityRewards").Value.Contains),
            .. Numbered("city", 6, static city => Player.CollectedCitiesRewards.Contains(city - 1)),
            .. Numbered("fullCity", 6, static city => Library.Get<CollectedCitiesRewards>("CollectedCitiesStarsRewards").Contains(city - 1)),
            .. PersistenceService.Get<Dictionary<string, string>>("ReportedPurchases", "KVInAppPurchases", PersistenceScope.Device)?.Keys
                .Select(static token => "purchase" + token) ?? [],
        ]);

    /// <summary>Only the last day's box is remembered.</summary>
    private static string[] DailyBox => Library.Get<BoolVariable>("IsDailyBonusUnopened").Value
        ? [] : [$"day{Library.Get<DateTimeVariable>("LastDailyBonus").Value:yyyyMMdd}"];

    /// <summary>
    /// Gives 0 for a product that is not in the wallet, which is how a used-up one appears.
    /// </summary>
    public long this[string product] => Wallet.GetValueOrDefault(product);

    /// <summary>
    /// Reads back what ToString wrote: "coin=250 | level1 level2" gives 250 coins and two marks.
    /// Either half may be empty, but without the bar halves[1] throws, and so does a product named
    /// twice.
    /// </summary>
    public static Standing Parse(string text)
    {
        string[][] halves = [.. text.Split('|').Select(static half => half.Split(' ', StringSplitOptions.RemoveEmptyEntries))];
        IEnumerable<string[]> wallet = halves[0].Select(static owned => owned.Split('='));
        return new(new(wallet.ToDictionary(static owned => owned[0], static owned => long.Parse(owned[1]))), [.. halves[1]]);
    }

    /// <summary>
    /// Goes by the beginning of the mark, so "city" does not count "fullCity1". A new kind of mark
    /// must not begin with the name of another.
    /// </summary>
    public int Count(string kindOfMark) => Marks.Count(mark => mark.StartsWith(kindOfMark));

    /// <summary>
    /// Compare snapshots by this text: the equality of a record would compare the two collections
    /// by reference. Both are sorted, so equal contents give equal text.
    /// </summary>
    public override string ToString() => $"{string.Join(' ', Wallet.Select(static owned => $"{owned.Key}={owned.Value}"))} | {string.Join(' ', Marks)}";

    /// <summary>
    /// Numbers run from 1 up to and including count, which is also the cap. Cities are stored from
    /// 0, hence the city - 1 in the callers.
    /// </summary>
    private static IEnumerable<string> Numbered(string what, int count, Func<int, bool> isHad) =>
        Enumerable.Range(1, count).Where(isHad).Select(number => what + number);
}
