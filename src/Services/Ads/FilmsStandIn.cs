using Engine.Objects;
using Engine.Running;
using Game.Ads;
using Services.StandIns;

namespace Services.Ads;

/// <summary>
/// Shows a test film for every placement, and reports its start and then its end, whichever way it ends. While it is offline no
/// film is ready; while it is failing, each breaks off at once.
/// </summary>
public sealed class FilmsStandIn : StandIn, IAdsSdk
{
    /// <summary>The placements whose films promise a reward.</summary>
    [Field] private string[] rewarded = [];

    private readonly List<IAdsListener> listeners = [];
    private bool isBusy;

    /// <summary>What the game has told of the player's consent, by "category.key".</summary>
    public Dictionary<string, string> Metadata { get; } = [];

    public void Initialize(string appKey, bool testMode) { }
    public void AddListener(IAdsListener listener) => listeners.Add(listener);
    public bool IsReady(string placementId) => !isBusy && Condition != Condition.Offline;
    public void SetMetadata(string category, string key, string value) => Metadata[$"{category}.{key}"] = value;

    public void Show(string placementId)
    {
        if (isBusy) return;
        isBusy = true;
        Later(() => MainThread.Post(() => Play(placementId)));
    }

    protected override void Connect() => AdsSdk.Implementation = this;

    private void Play(string placementId)
    {
        Tell(listener => listener.OnAdStarted(placementId));
        if (Condition is Condition.Offline or Condition.Failing) End(ShowResult.Failed);
        else StandInSheet.Open<AdsTestPopup>(nameof(AdsTestPopup)).Play(rewarded.Contains(placementId), End);

        void End(ShowResult result)
        {
            isBusy = false;
            Tell(listener => listener.OnAdFinished(placementId, result));
        }
    }

    private void Tell(Action<IAdsListener> report) => listeners.ForEach(listener => Guard.Call(() => report(listener)));
}
