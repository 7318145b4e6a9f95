using Engine.Drawing;
using Game.Core;

namespace Game.Accounts.Facebook;

/// <summary>The edge to the social network. Call it on the main thread; it calls back there.</summary>
public interface ISocialSdk
{
    bool IsInitialized { get; }

    /// <summary>Null while nobody is logged in. A login outlives the run.</summary>
    AccessToken CurrentAccessToken { get; }

    /// <param name="appId">What the network knows the game by.</param>
    /// <param name="onInitComplete">Called when the attempt has ended, also in vain.</param>
    /// <param name="onHide">Told false when the network's own screens cover the game, and true when it shows again.</param>
    void Init(string appId, Action onInitComplete, Action<bool> onHide);

    /// <summary>Tells the network that the game is being played.</summary>
    void ActivateApp();

    void LogInWithReadPermissions(string[] permissions, Action<SocialResult> callback);

    void LogOut();

    /// <summary>Sends a query in the name of who is logged in.</summary>
    void GraphGet(string query, Action<SocialResult> callback);
}

/// <summary>Proof of a login. No record: its text form would print the token.</summary>
public sealed class AccessToken(string userId, string tokenString, string[] permissions)
{
    public string UserId { get; } = userId;
    public string TokenString { get; } = tokenString;
    public IReadOnlyList<string> Permissions { get; } = permissions;
}

/// <summary>What came of a login or a query.</summary>
public sealed class SocialResult
{
    public bool Cancelled { get; init; }
    public string Error { get; init; }
    public Dictionary<string, object> ResultDictionary { get; init; } = [];
    /// <summary>The picture, if one was asked for.</summary>
    public Texture Texture { get; init; }

    public bool IsAnswer => !Cancelled && string.IsNullOrEmpty(Error) && !ResultDictionary.ContainsKey("error");
}

public static class SocialSdk
{
    public static ISocialSdk Implementation
    {
        get => ServiceProvider<ISocialSdk, NoSocialSdk>.Implementation;
        set => ServiceProvider<ISocialSdk, NoSocialSdk>.Implementation = value;
    }
}

/// <summary>Where there is no social network. It starts all the same, since guests wait for that to log in.</summary>
public sealed class NoSocialSdk : DataAsset, ISocialSdk
{
    private static readonly SocialResult notAvailable = new() { Error = "There is no social network on this device." };

    public bool IsInitialized { get; private set; }
    public AccessToken CurrentAccessToken => null;

    public void Init(string appId, Action onInitComplete, Action<bool> onHide)
    {
        IsInitialized = true;
        onInitComplete();
    }

    public void ActivateApp() { }
    public void LogInWithReadPermissions(string[] permissions, Action<SocialResult> callback) => callback(notAvailable);
    public void LogOut() { }
    public void GraphGet(string query, Action<SocialResult> callback) => callback(notAvailable);
}
