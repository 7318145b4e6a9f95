/*
 * Checks the delivered campaigns against a running game: that offers have the prices, pictures and
 * actions they name, that their layouts fill up, and that the game answers their questions and
 * publishes its moments. The tests mostly skip the screens and talk to PromoSystem, PromoManager
 * and PromoEventLayer directly. xUnit makes a new instance for each test, so each has its own
 * game, started at level 12 and closed by Dispose.
 */
using Engine.Content;
using Engine.Drawing;
using Engine.Objects;
using Game.Analytics;
using Game.Economy;
using Game.Promotions;
using Game.Promotions.Layouts;
using Game.Promotions.Offers;
using Game.Promotions.Triggers;
using Game.Promotions.Wiring;
using Game.Tests.Map;
using Game.Variables;
using Xunit;

namespace Game.Tests.Promotions;

/// <summary>The shipped campaigns, and what the game tells them.</summary>
public sealed class CampaignTests : IDisposable
{
    private readonly PlayedGame game = new PlayedGame().StartAt(12);

    /// <summary>
    /// Prices and transactions are looked up by product, so no test begins before the products are
    /// registered.
    /// </summary>
    public CampaignTests() => game.PlayUntil(static () => EconomyWrapper.AreProductsRegistered);

    public void Dispose() => game.Dispose();

    [Fact]
    public void EveryOfferIsDeliveredAndHasWhatItNames()
    {
        KRXPromoAssetKeys pictures = Loaded.First<KRXPromoAssetKeys>();
        foreach (TriggerConfig trigger in Loaded.All<TriggerConfig>()) trigger.OnValidate();
        Assert.All(Loaded.All<OfferConfig>(), config =>
        {
            Assert.True(config.OnValidate() && PromoSystem.Instance.GetOffer(config.OfferName) != null, $"{config.Name} is in no campaign of labels.json.");
            // Only a purchase has a transaction as its parameter; other actions have no price to
            // check.
            foreach (ActionConfig sale in config.ActionConfigs.Where(static action => action.MethodName == "Purchase"))
            {
                Assert.DoesNotContain('[', PromoManager.Instance.ProductInfoDelegate.GetPrice(sale.Parameter));
                Assert.DoesNotContain('[', PromoManager.Instance.ProductInfoDelegate.GetTransactionDescription(sale.Parameter));
                Assert.All(EconomyWrapper.GetTransactionProductIds(sale.Parameter), product => Assert.True(Pictures.Exists(pictures.KeyOf(product)), product));
            }
            foreach (PromotionDisplayConfig display in config.DisplayConfigs)
            {
                // Inactive buttons are included, as a layout may show them later.
                List<ActionComponent> buttons = Templates.Get(display.AssetPath).GetComponentsInChildren<ActionComponent>(true);
                Assert.All(buttons, button => Assert.True(config.GetAction(button.ActionID, out _), $"{config.Name} has no action {button.ActionID}."));
                // A display without data, or without a picture in it, has nothing to check here
                // and passes.
                if (display.SetsData?.GetValueOrDefault("picture") is string picture) Assert.True(Pictures.Exists(picture), picture);
            }
        });
    }

    [Fact]
    public void NoLayoutHasAPartThatNothingFills()
    {
        // The parent is inactive, so the copies stay inactive too, and the searches below have to
        // ask for inactive parts.
        SceneObject backstage = SceneObject.CreateWith<Transform>("Backstage", null);
        backstage.SetActive(false);
        foreach (Offer offer in PromoSystem.Instance.Offers)
        {
            foreach (PromotionDisplayConfig display in offer.Config.DisplayConfigs)
            {
                SceneObject layout = EngineObject.Instantiate(Templates.Get(display.AssetPath), backstage.Transform);
                layout.GetComponentInChildren<PromoSetComponent>(true)?.ProcessPromoSet(display.SetsData);
                layout.GetComponentsInChildren<IOfferDependent>(true).ForEach(part => part.SetOffer(offer));
            }
        }
        // Parts that fill themselves are left out, since the data and the offer given above are
        // not what makes them ready.
        List<ReloadableComponent> parts = backstage.GetComponentsInChildren<ReloadableComponent>(true).FindAll(static part => !part.FillsItself);
        // Pictures may need some frames to load; the other parts are judged without a wait of
        // their own.
        game.PlayUntil(() => parts.OfType<AssetComponent>().All(static picture => picture.IsReady));
        Assert.Empty(parts.Where(static part => !part.IsReady).Select(static part => part.Name)); // each would hold its display back for seconds
    }

    [Fact]
    public void ThePassOfTheClockLeavesNoGarbage()
    {
        // Published before the first reading, so that whatever these events set off is not
        // counted.
        OfferRun.Publish("ON_LEVEL_WON_5_EVENT", "ON_LEVEL_WON_16_EVENT", "ON_OUT_OF_SHOTS_NOT_ENOUGH_COINS_BUY_SHOTS_EVENT");
        long before = GC.GetAllocatedBytesForCurrentThread();
        // Goes from 1000 seconds ahead of now down to 999 behind it, 2000 passes with the clock
        // running backwards.
        for (int i = -1000; i < 1000; i++) PromoManager.Instance.SetCurrentTimestamp(PromoClock.Now - i, force: true); // it may also be put back
        // The count is for this thread and is read before the assertion runs, so the assertion's
        // own garbage is not in it.
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public void OffersCanAskAboutThePlayer()
    {
        Library.Get<StringVariable>("TallyonUserId").Value = "7a";
        // Both properties are stored as text and converted by the question: 410 reads "0.5" as a
        // number and 430 reads "TRUE" as true, while 400 answers null for the same "pays".
        RuntimeProperties.Instance.SetStringUserProperty("share", "0.5");
        RuntimeProperties.Instance.SetStringUserProperty("pays", "TRUE");
        (int Id, object Parameter, object Value)[] questions =
        [
            (10, null, 12), (20, null, 97), (30, 0, 55), (30, 2, -1), (30, "0", null), (70, null, 200), (80, "cons:Undo", 5), (80, "no such thing", 0),
            (90, "cue:potter", false), (170, "no such test", "Control"), (400, "unknown", 0), (400, "pays", null), (410, "share", 0.5f),
            (420, "unknown", "default"), (430, "pays", true), (999, null, null),
        ];
        // Questions that cannot be answered, such as the unknown 999 or 30 with a text for a
        // number, must give null and not throw.
        Assert.All(questions, static asked => Assert.Equal(asked.Value, PromoManager.Instance.DataAccessDelegate.Execute(asked.Id, [asked.Parameter])));
    }

    [Fact]
    public void AVisitToATablePublishesEachMomentOnce()
    {
        string[] moments =
            ["TUTORIAL_FINISHED", "LEVEL_STARTED", "LEVEL_STARTED_12", "PLAYER_LEVEL_UP_12", "LEVEL_LOST_12", "LEVEL_FINISHED_12", "NOT_ENOUGH_COINS_BUY_REDO"];
        // The list goes on filling while the layer is called below; its order and repeats are
        // compared at the end.
        List<string> heard = OfferRun.Hear([.. moments.Select(static moment => $"ON_{moment}_EVENT")]);
        PromoEventLayer layer = PromoEventLayer.Instance;
        BoolVariable isTaught = Library.Get<BoolVariable>("IsTutorialFTUEComplete");
        isTaught.Value = false;
        // Two visits before the tutorial is complete, and its completion afterwards, may announce
        // TUTORIAL_FINISHED just once.
        for (int visit = 0; visit < 2; visit++)
        {
            layer.OnMatchStart();
            layer.OnGameplayExit();
        }
        isTaught.Value = true;

        // The variable counts from zero, so 11 is heard as level 12.
        PlayedMap.Player.CurrentLevelVariable.Value = 11;
        layer.OnMatchStart();
        // Repeated on purpose, like the second exit and the second setting of the maximum below:
        // none of them may be heard again.
        layer.OnMatchStart();
        PlayedMap.Player.MaximumUnlockedLevel.Value = 12;
        // This outcome is what makes the end of the match a LEVEL_LOST.
        Library.Get<StringVariable>("MatchOutcomeName").Value = "out_of_shots";
        layer.OnMatchEnd();
        layer.OnGameplayExit();
        layer.OnGameplayExit();
        PlayedMap.Player.MaximumUnlockedLevel.Value = 12;
        // A lack of coins for cons:Undo is announced under the name REDO.
        layer.OnNotEnoughCoins("cons:Undo");
        // Cuts both ends off, so ON_LEVEL_STARTED_EVENT is compared as LEVEL_STARTED.
        Assert.Equal(moments, heard.Select(static name => name["ON_".Length..^"_EVENT".Length]));
    }
}
