namespace Game.Analytics.Client;

/// <summary>
/// The events that the collector does not have yet. Any thread may use it. Its file is read and written by workers,
/// one after the other, so that no frame waits for the disk.
/// </summary>
internal sealed class EventQueue(QueueFile file, TallyonLogger log)
{
    private readonly Lock changing = new();
    private readonly List<QueuedEvent> waiting = [];
    private readonly List<Package> underWay = [];
    /// <summary>What only the file holds.</summary>
    private QueuedEvent[] stored = [];

    /// <summary>Ends when the file has been read and written as often as was asked.</summary>
    public Task FileWork { get; private set; } = Task.CompletedTask;

    public bool HasUploadsUnderWay
    {
        get { lock (changing) return underWay.Count > 0; }
    }

    public void Add(QueuedEvent queued)
    {
        lock (changing) waiting.Add(queued);
    }

    /// <summary>Takes the oldest events that can travel together; nothing if none waits.</summary>
    public Package GetPackage(int maxEvents)
    {
        lock (changing)
        {
            if (waiting.Count == 0) return null;
            Package package = Pack(waiting.Take(maxEvents).TakeWhile(waiting[0].CanTravelWith));
            waiting.RemoveRange(0, package.Events.Length);
            return package;
        }
    }

    /// <summary>Makes a package that the queue answers for until it has <see cref="Settle"/>d.</summary>
    public Package Pack(params IEnumerable<QueuedEvent> events)
    {
        Package package = new(events);
        lock (changing) underWay.Add(package);
        return package;
    }

    /// <summary>A package that did not arrive is the next to go.</summary>
    public void Settle(Package package, bool hasArrived)
    {
        lock (changing)
        {
            underWay.Remove(package);
            if (!hasArrived) waiting.InsertRange(0, package.Events);
        }
    }

    /// <summary>Puts the file's events behind those that wait now.</summary>
    public void Load()
    {
        QueuedEvent last;
        lock (changing) last = waiting.LastOrDefault();
        Then(() =>
        {
            List<QueuedEvent> read = file.Deserialize();
            int count;
            lock (changing)
            {
                waiting.InsertRange(waiting.IndexOf(last) + 1, read);
                count = waiting.Count;
            }
            stored = [];
            log.Info($"{count} events deserialized");
        });
    }

    /// <summary>Moves what waits into the file.</summary>
    public void Store() => Then(() =>
    {
        QueuedEvent[] taken;
        lock (changing)
        {
            taken = [.. waiting];
            waiting.Clear();
        }
        if (file.Serialize(taken)) stored = taken;
        else lock (changing) waiting.AddRange(taken);
    });

    /// <summary>The last write of a run, after <see cref="Store"/>: adds to the file whatever came back since, or is still without an answer.</summary>
    public void Close()
    {
        FileWork.Wait();
        QueuedEvent[] all;
        lock (changing) all = [.. underWay.SelectMany(static package => package.Events), .. stored, .. waiting];
        if (all.Length > stored.Length) file.Serialize(all);
    }

    private void Then(Action work) => FileWork = FileWork.ContinueWith(_ => work(), TaskScheduler.Default);
}
