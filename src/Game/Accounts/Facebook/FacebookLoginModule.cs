using Game.Configuration;

namespace Game.Accounts.Facebook;

/// <summary>Starts the social network, logs in and out, and tells what came of it.</summary>
public sealed class FacebookLoginModule : DataAsset
{
    /// <summary>An app that is not listed asks for the first one's permissions.</summary>
    [Field(Least = 1)] private LoginPermissionData[] loginPermissionData = [];

    private string facebookID;

    /// <summary>Raised with false when the network covers the game, and with true when it shows again.</summary>
    public event Action<bool> OnEngineHide;
    /// <summary>Raised for every <see cref="InitFB"/> that works, not only for the first.</summary>
    public event Action OnInitComplete;
    public event Action LoggedOut;
    public event Action CancelledLogin;
    public event Action<AccessToken> LoggedIn;
    public event Action<SocialResult> LoginFailed;

    private static ISocialSdk Sdk => SocialSdk.Implementation;

    public bool IsInitialized() => Sdk.IsInitialized;
    public bool IsLoggedIn() => CurrentAccessToken() != null;
    public AccessToken CurrentAccessToken() => Sdk.IsInitialized ? Sdk.CurrentAccessToken : null;

    /// <summary>Only for who is logged in.</summary>
    public bool HasPermissions(IEnumerable<string> permissions) => permissions.All(CurrentAccessToken().Permissions.Contains);

    /// <summary>Tells whether somebody is logged in: now, and whenever that may have changed.</summary>
    public void FollowLogin(Lifetime owner, Action<bool> listener)
    {
        OnInitComplete += Tell;
        LoggedIn += TellOfToken;
        LoggedOut += Tell;
        owner.AtEnd(() =>
        {
            OnInitComplete -= Tell;
            LoggedIn -= TellOfToken;
            LoggedOut -= Tell;
        });
        Tell();

        void Tell() => listener(IsLoggedIn());
        void TellOfToken(AccessToken token) => Tell();
    }

    public void InitFB(string facebookAppID)
    {
        facebookID = facebookAppID;
        if (IsInitialized()) OnInitialized();
        else Sdk.Init(facebookID, OnInitialized, OnHide);
    }

    public void LoginWithReadPermissions()
    {
        if (IsLoggedIn())
        {
            Guard.CallEach(LoggedIn, CurrentAccessToken());
            return;
        }
        LoginPermissionData app = Array.Find(loginPermissionData, entry => entry.AppReference.AppID == facebookID) ?? loginPermissionData[0];
        Sdk.LogInWithReadPermissions(app.LoginPermissions, OnLoginResult);
    }

    public void Logout()
    {
        Sdk.LogOut();
        Guard.CallEach(LoggedOut);
    }

    private void OnInitialized()
    {
        if (!IsInitialized()) return;
        Sdk.ActivateApp();
        Guard.CallEach(OnInitComplete);
    }

    private void OnHide(bool isGameShown)
    {
        if (isGameShown) Sdk.ActivateApp();
        Guard.CallEach(OnEngineHide, isGameShown);
    }

    private void OnLoginResult(SocialResult result)
    {
        if (result.Cancelled) Guard.CallEach(CancelledLogin);
        else if (string.IsNullOrEmpty(result.Error)) Guard.CallEach(LoggedIn, CurrentAccessToken());
        else Guard.CallEach(LoginFailed, result);
    }
}

/// <summary>What one of the network's apps asks to read.</summary>
[Fields]
public sealed class LoginPermissionData
{
    [Field] private FacebookAppReference appReference = new();
    [Field] private string[] loginPermissions = [];

    public FacebookAppReference AppReference => appReference;
    public string[] LoginPermissions => loginPermissions;
}
