using Game.Core;

namespace Game.Ads;

/// <summary>What shows films. It is called on the main thread, and reports there.</summary>
public interface IAdsSdk
{
    void Initialize(string appKey, bool testMode);
    /// <summary>A listener hears of every placement.</summary>
    void AddListener(IAdsListener listener);
    bool IsReady(string placementId);
    void Show(string placementId);
    void SetMetadata(string category, string key, string value);
}

public interface IAdsListener
{
    void OnAdStarted(string placementId) { }
    void OnAdFinished(string placementId, ShowResult result) { }
}

public enum ShowResult { Failed = 0, Skipped = 1, Finished = 2 }

/// <summary>The platform's source of films. Unless another takes its place, there never is one to show.</summary>
public sealed class AdsSdk : DataAsset, IAdsSdk
{
    public static IAdsSdk Implementation
    {
        get => ServiceProvider<IAdsSdk, AdsSdk>.Implementation;
        set => ServiceProvider<IAdsSdk, AdsSdk>.Implementation = value;
    }

    public void Initialize(string appKey, bool testMode) { }
    public void AddListener(IAdsListener listener) { }
    public bool IsReady(string placementId) => false;
    public void Show(string placementId) { }
    public void SetMetadata(string category, string key, string value) { }
}
