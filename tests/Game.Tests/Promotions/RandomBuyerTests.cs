/*
 * Plays seven games one after another on one save folder, pressing random shop controls against a
 * test store whose condition changes, and lists each sale that the store is expected to complete.
 * Start opens each game, Answer settles the store's sheet and notes the sale, and FindSold turns
 * the product text on the sheet into a transaction id. A last game with a working store must then
 * hold just what that list adds up to.
 */
using Engine.Content;
using Game.Economy;
using Game.Economy.Catalogue;
using Game.Economy.Lives;
using Game.Promotions;
using Game.Tests.Map;
using Game.Tests.Road;
using Services.StandIns;
using Xunit;
using static Game.Tests.Promotions.PlayedOffers;

namespace Game.Tests.Promotions;

/// <summary>A player who presses any price, often twice, with a store that changes its mind and a game that ends at any moment.</summary>
public sealed class RandomBuyerTests : IDisposable
{
    private static readonly string[] controls =
    [
        "ShopButton", "LivesPlate/Plus", "OfferBadge", "CoinsHandful/Buy", "CoinsHat/Buy", "QuayShop/Buy", "FirstJourney/Buy", "StarterPackPopup/Buy",
        "Small/Buy", "Large/Buy", "EndlessButton", "ShopPopup/Back", "OfferExitButton", "LivesWalletPopup/Close", "PurchaseCompletePopup/Main",
        "PurchaseFailedPopup/Main", "ShopConnectionFailedPopup/Main",
    ];

    private static readonly string[] answers = ["Buy", "Buy", "Cancel", "Fail"];

    private readonly string folder = Directory.CreateTempSubdirectory("one-old-cue-buyer-").FullName;

    private static StandIn Store => Library.Get<StandIn>("Store");

    public void Dispose() => Directory.Delete(folder, true);

    [Theory(Explicit = true)]
    [MemberData(nameof(LongRun.Seeds), MemberType = typeof(LongRun))]
    public void WhatWasPaidIsGivenOnceAndNothingElse(int seed)
    {
        Random chance = new(seed);
        List<string> paid = [];
        for (int run = 0; run < 7; run++)
        {
            using PlayedGame game = Start($"{(Condition)chance.Next(4)}");
            // Published in the first run only; the later runs go on with what the folder has kept.
            if (run == 0) OfferRun.Publish("ON_LEVEL_WON_5_EVENT", "ON_LEVEL_WON_16_EVENT");
            for (int presses = 60; presses > 0; presses--)
            {
                if (chance.Next(6) == 0) Store.Condition = (Condition)chance.Next(4);
                if (IsShown("StoreSheet")) Answer(game, answers[chance.Next(answers.Length)], paid);
                else if (controls.Where(static control => IsShown(control) && PlayedGame.IsUsable(control)).ToArray() is { Length: > 0 } usable)
                {
                    string control = usable[chance.Next(usable.Length)];
                    game.Press(control);
                    // The second press needs the control to be still shown, as the first may have
                    // closed its popup.
                    if (chance.Next(2) == 0 && IsShown(control)) game.Press(control);
                }
                game.Play(chance.NextDouble());
            }
        }

        using PlayedGame last = Start("working");
        // Leaves time for sales that were paid in an earlier run but not yet delivered, before the
        // wallet is compared.
        last.Play(3);
        Assert.Equal(200 + paid.Sum(static sold => EconomyWrapper.GetTransactionProductAmount("coin", sold)), Coins);
        // Endless lives run down while the game plays, hence the tolerance of 10 minutes below: 7
        // runs of 60 steps, each under a second, use up less than 7.
        double minutes = Library.Get<LivesServiceDataVariable>("LivesData").ActiveModifiers.Sum(static lives => lives.RemainingDuration.TotalMinutes);
        Assert.Equal(paid.Sum(static sold => EconomyWrapper.GetTransactionProductAmount("cons:InfiniteLives", sold)), minutes, 10.0);
        Assert.True(paid.Count(static sold => sold == "shop_starter_pack") <= 1 && paid.Count(static sold => sold is "offer_hamper" or "offer_trunk") <= 1);
    }

    private static void Answer(PlayedGame game, string choice, List<string> paid)
    {
        // Noted before the press, while the sheet still shows the product. Buy counts only with a
        // working or slow store; under another condition nothing is expected to arrive.
        if (choice == "Buy" && Store.Condition is (Condition.Working or Condition.Slow)) paid.Add(FindSold(PlayedGame.TextOf("StoreSheet/Product")));
        game.Press($"StoreSheet/{choice}");
    }

    /// <summary>
    /// First throws if no transaction has this description, so an unknown product ends the test.
    /// </summary>
    private static string FindSold(string name) => EclServiceProvider.Implementation.Transactions
        .Select(static sold => sold.TextId).First(sold => PromoManager.Instance.ProductInfoDelegate.GetTransactionDescription(sold) == name);

    private PlayedGame Start(string condition)
    {
        PlayedGame game = new(folder, new() { ["Store.condition"] = condition }) { FramesPerSecond = 30 };
        Store.SlowDelay = TimeSpan.FromSeconds(0.7);
        game.StartAt(8).PlayToMap();
        return game;
    }
}
