using Game.Core;

namespace Game.Analytics.Client;

/// <summary>
/// The analytics client, where every event ends: it stamps events, keeps them, and uploads one package every five seconds.
/// The game calls it on the main thread; network and disk are left to workers.
/// </summary>
public sealed class Tallyon
{
    private const int EventsPerPackage = 20;

    private static readonly TimeSpan transmissionInterval = TimeSpan.FromSeconds(5);
    private static readonly PerRun<Tallyon> instance = new(static () => new Tallyon());

    private readonly TallyonLogger log = TallyonLogger.Instance;
    private readonly CancellationTokenSource closing = new();
    private string apiKey;
    private Collector collector;
    private EventQueue events;
    private Timer timer;
    private bool started;

    private Tallyon() => log.Info("Tallyon singleton created");

    /// <summary>What all events of an upload have in common.</summary>
    public interface IGlobalParameters
    {
        /// <summary>A JSON object with at least one member.</summary>
        string Serialize();
    }

    /// <summary>The answer to an upload, published on the main thread.</summary>
    /// <param name="ServerEvents">Each has a text for its "type".</param>
    /// <param name="ClientEventsThatOriginatedEvent">The types of the events that were uploaded.</param>
    public sealed record ServerRespose(IReadOnlyList<Dictionary<string, object>> ServerEvents, IReadOnlySet<string> ClientEventsThatOriginatedEvent)
    {
        public const string EventDispatcherEventName = "tallyon_server_respose";
    }

    public static Tallyon Instance => instance.Value;

    /// <summary>Stamped on every event from now on.</summary>
    public IGlobalParameters GlobalParameters { private get; set; }

    internal bool IsUploading => events.HasUploadsUnderWay;

    /// <summary>From now on events are accepted. Called once.</summary>
    /// <param name="address">The collector's; "[ApiKey]" in it stands for the key.</param>
    public void Init(string apiKey, string hmacKey, string address)
    {
        this.apiKey = apiKey;
        collector = new(address, hmacKey, log);
        events = new(new QueueFile(Path.Combine(Application.DataFolder, "Tallyon.data"), log), log);
        timer = new(TimerExpired);
        Application.Closed += Close;
        log.Info("Tallyon initialized");
    }

    /// <summary>Takes up the events of the file, and begins to upload.</summary>
    public void Start()
    {
        log.Info("Tallyon starting");
        if (started)
        {
            log.Warning("Tallyon was already started, exiting");
            return;
        }
        if (collector == null)
        {
            log.Error("Tallyon not initialized, cannot start");
            return;
        }
        events.Load();
        timer.Change(transmissionInterval, transmissionInterval);
        started = true;
        log.Info("Tallyon started");
    }

    /// <summary>Ends the uploads, and moves what waits into the file.</summary>
    public void Stop()
    {
        log.Info("Tallyon stopping");
        if (!started)
        {
            log.Warning("Tallyon was already stopped, exiting");
            return;
        }
        timer.Change(Timeout.Infinite, Timeout.Infinite);
        started = false;
        events.Store();
        log.Info("Tallyon stopped");
    }

    /// <summary>Accepts an event, or tells the logger why not.</summary>
    /// <param name="json">A well-formed JSON object.</param>
    public bool Queue(string eventType, string json)
    {
        log.Info($"Posting event {eventType} to the queue");
        log.Contents($"[DEBUG] Posting event {eventType} {json} to the queue");
        if (GlobalParameters == null) return Refuse("Global parameters were not set, cannot post the event");
        if (apiKey == null) return Refuse("Api key was not set, cannot post the event");
        if (!json.Contains('{')) return Refuse("The event does not contain a JSON object");

        QueuedEvent queued = new(GlobalParameters.Serialize(), eventType, json, apiKey, Clock.LocalNow.Ticks);
        if (eventType is "init" or "client_init") // their replies tell the player's groups, which the game wants early
        {
            Package alone = events.Pack(queued);
            Task.Run(() => Transmit(alone));
            return true;
        }
        events.Add(queued);
        log.Info("Event queued");
        return true;
    }

    /// <summary>Uploads the next package, and says whether one arrived.</summary>
    internal async Task<bool> Transmit()
    {
        await events.FileWork.ConfigureAwait(false);
        if (events.GetPackage(EventsPerPackage) is { } package) return await Transmit(package).ConfigureAwait(false);
        log.Info("There are no events to transmit");
        return false;
    }

    private async void TimerExpired(object state)
    {
        try
        {
            log.Info("Timer expired, trasmitting");
            await Transmit();
        }
        catch (Exception fault)
        {
            log.Error($"Error transmitting: {fault.Message}");
        }
    }

    private async Task<bool> Transmit(Package package)
    {
        log.Info("Transmitting events");
        try
        {
            List<Dictionary<string, object>> serverEvents = await collector.Upload(package, closing.Token).ConfigureAwait(false);
            events.Settle(package, hasArrived: true);
            ServerRespose response = new(serverEvents, package.Events.Select(static sent => sent.Type).ToHashSet());
            EngineThreadDispatcher.Invoke(() => Publish(response), runImmediately: false);
            return true;
        }
        catch (Exception fault)
        {
            log.Error($"Error transmitting events: {fault.Message}");
            log.Info("Requeuing events");
            events.Settle(package, hasArrived: false);
            return false;
        }
    }

    private void Publish(ServerRespose response)
    {
        if (closing.IsCancellationRequested) return;
        EventDispatcher.GlobalInstance.Publish(ServerRespose.EventDispatcherEventName, response);
        int types = response.ClientEventsThatOriginatedEvent.Count;
        log.Info($"Dispatched tallyon respose for {types} client events with {response.ServerEvents.Count} server events");
    }

    private bool Refuse(string reason)
    {
        log.Error(reason);
        return false;
    }

    private void Close()
    {
        if (started) Stop();
        timer.Dispose();
        closing.Cancel();
        events.Close();
    }
}
