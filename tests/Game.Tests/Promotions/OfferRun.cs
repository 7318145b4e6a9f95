using Engine.Content;
using Engine.Objects;
using Engine.Tests;
using Game.Persistence;
using Game.Promotions;
using Game.Promotions.Delegates;
using Game.Promotions.Offers;
using Game.Promotions.Wiring;

namespace Game.Tests.Promotions;

/// <summary>Offers without the game: a test writes them, sets the clock, and plays the part of all delegates that have no default.</summary>
public sealed class OfferRun : DefaultActionDelegate, IDataAccessDelegate, IDisposable
{
    private readonly TestRun run;
    private readonly string[] names;

    /// <param name="offers">The fields of each offer. They are called A, B, C and so on, and A1 after Z.</param>
    /// <param name="templates">Names and texts of their layouts.</param>
    public OfferRun(string[] offers, long now = 1000, params (string Name, string Text)[] templates)
    {
        names = [.. offers.Select(static (_, index) => $"{(char)('A' + index % 26)}{(index < 26 ? "" : index / 26)}")];
        string assets = string.Join(',', offers.Zip(names, static (fields, name) => $$"""{ "type": "OfferConfig", "name": "{{name}}", {{fields}} }"""));
        run = new([("assets/offers.json", $"[{assets}]"), .. templates.Select(static template => ($"templates/{template.Name}.json", template.Text))]);
        PersistenceService.Implementation = DataAsset.Create<VolatilePersistenceService>();
        PromoManager.Instance = new();
        PromoManager.Instance.SetupPromoManager(this, dataAccess: this,
            delivery: new KRXPromoDeliveryDelegate(DataAsset.Create<KRXPromoAssetKeys>()), analytics: Analytics);
        Start(now);
        PromoManager.Instance.PublishQueuedEvents();
    }

    public static Offer A => PromoSystem.Instance.GetOffer("A");
    public static Offer B => PromoSystem.Instance.GetOffer("B");

    /// <summary>The names of the active offers in their order, such as "BA".</summary>
    public static string Active => string.Concat(PromoSystem.Instance.ActiveOffers.Select(static offer => offer.Config.OfferName));

    public OfferConfig[] Configs => [.. names.Select(Library.Get<OfferConfig>)];
    public RecordedAnalytics Analytics { get; } = new();
    public ActionResult PurchaseResult { get; set; }
    public Dictionary<int, object> GameValues { get; } = [];
    public IEnumerable<string> Errors => run.Errors;
    public IReadOnlyList<Uri> OpenedAddresses => run.Host.OpenedAddresses;

    public static string OnEvent(string eventName, string more = "") =>
        $$"""{ "type": "TriggerOnEventConfig", "activationEventConfig": { "EventsNames": ["{{eventName}}"] }, {{more}} }""";

    public static string After(int seconds, string more = "") => $$"""{ "type": "TriggerOnDeltaTimeConfig", "DeltaTime": {{seconds}}, {{more}} }""";

    public static void Publish(params string[] eventNames) => Array.ForEach(eventNames, PromoManager.Publish);

    /// <summary>A list to which these events are added from now on, as they come.</summary>
    public static List<string> Hear(params string[] eventNames)
    {
        List<string> heard = [];
        foreach (string eventName in eventNames) PromoEventDispatcher.Instance.AddSubscriber(eventName, (name, _) => heard.Add(name), heard);
        return heard;
    }

    public void At(long time)
    {
        run.Host.StartedAt = PromoClock.DateOf(time).AddSeconds(0.001 - run.Host.Seconds);
        PromoManager.Instance.SetCurrentTimestamp(time, force: true);
    }

    /// <summary>Lets time pass on the screen and for the offers, and a few frames more for layouts to come.</summary>
    public void Play(double seconds = 0)
    {
        run.Frame(seconds);
        At(PromoClock.Now);
        for (int i = 0; i < 6; i++) run.Frame(0);
    }

    public void Restart(long time)
    {
        PromoManager.Instance.SaveAllDataAndCleanUp();
        Start(time);
    }

    public void Start(long time)
    {
        PromoManager.Instance.InitializeAndLoadSystems();
        PromoManager.Instance.LoadCampaign(Configs);
        At(time);
    }

    public void Press(Offer offer, string actionId)
    {
        offer.Config.GetAction(actionId, out ActionConfig action);
        ActionManager.ExecuteAction(action, offer, null);
    }

    public override ActionResult Purchase(string transactionId) => PurchaseResult;

    public object Execute(int methodId, object[] parameters) => GameValues.GetValueOrDefault(methodId);

    public void Dispose() => run.Dispose();

    public sealed class RecordedAnalytics : DefaultTallyonDelegate
    {
        /// <summary>The type of each event and the values of its fields.</summary>
        public List<string> Events { get; } = [];

        public override void PostTallyonEvent(TallyonEventPair name, Dictionary<string, object> fields) =>
            Events.Add($"{name.EventType}: {string.Join(' ', fields.Values.Where(static value => !Equals(value, "")))}");
    }
}
