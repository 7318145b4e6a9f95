using System.Collections;
using Game.Accounts.Apple;
using Game.Accounts.Backend;
using Game.Accounts.Facebook;
using Game.Accounts.Sync;
using Game.Configuration;
using Game.Core;
using Game.Core.Bootstrap;
using Game.States;
using Game.UI.Popups;
using Game.Users;
using Game.Variables;
using Game.Variables.Commands;

namespace Game.Accounts.Sessions;

/// <summary>Owns the player's login: chooses it at the start, opens the backend's session for it, and links a new one to the account.</summary>
public sealed class SessionManager : PreloadedAsset
{
    private const int MAX_LINK_TRIES = 3;
    private const float SecondsBetweenLinkTries = 1;

    [Field] private FacebookLoginModule fbLoginModule;
    [Field] private GameSession gameSession;
    [Field] private PlayerProfile profile;
    [Field] private EnvironmentVariable currentEnvironmentVariable;
    [Field] private BoolVariable isOnline;
    [Field] private BoolVariable hasLinkConflict;
    [Field] private BoolVariable hasSyncConflict;
    [Field] private StateIdentifier nativePopup;
    [Field] private Popup accountAlreadyAssociatedPopup;
    [Field] private Command awardRewardCommand;
    [Field] private ScriptableEvent loggingInEvent;
    [Field] private ScriptableEvent loggedInEvent;
    [Field] private ScriptableEvent loggedOutEvent;
    [Field] private ScriptableEvent canceledEvent;
    [Field] private ScriptableEvent failedEvent;

    private bool hasVaultraSessionCreated;
    private int linkTryCount;

    /// <summary>Raised when the backend has given a session, before the first sync.</summary>
    public event Action OnVaultraSessionsCreatedEvent;
    /// <summary>Raised when the player counts as logged in with more than a guest's account.</summary>
    public event Action OnNonGuestAccountLinkedWithVaultraEvent;
    public event Action OnAppleLoginLinkWithVaultra;

    public FacebookLoginModule FbLoginModule => fbLoginModule;
    public bool LinkedWithVaultra { get; private set; }

    /// <summary>A renewal that failed leaves no token behind.</summary>
    private bool HasSession => hasVaultraSessionCreated && VaultraService.HasSession;
    private static AppleSignInService Apple => AppleSignInService.Instance;

    public override void Initialize()
    {
        fbLoginModule.OnInitComplete += OnInitComplete;
        fbLoginModule.OnEngineHide += OnEngineHide;
        fbLoginModule.LoggedIn += LinkFacebook;
        fbLoginModule.LoggedOut += OnFacebookLoggedOut;
        fbLoginModule.CancelledLogin += canceledEvent.Trigger;
        fbLoginModule.LoginFailed += _ => failedEvent.Trigger();
        Apple.OnUserLoggedInEvent += LinkApple;
        isOnline.Subscribe(this, OnConnectivityChanged);
        profile.Initialize();
        gameSession.Initialize();
        StateIdentifiers.MainMenuState.Subscribe(this, StateEventType.OnEnter, LogInUnlessDone); // the backend may be back
    }

    /// <summary>Starts the social network. The login follows by itself.</summary>
    public void InitFB() => fbLoginModule.InitFB(currentEnvironmentVariable.Settings.FacebookAppReference.AppID);

    /// <summary>The player wants to connect. It ends in a link, or in one of the signals for cancelled, failed and logged out.</summary>
    public void LoginWithReadPermissions()
    {
        linkTryCount = 0;
        if (fbLoginModule.CurrentAccessToken() is { } known)
        {
            ShowFacebookLinked(known);
        }
        else if (fbLoginModule.IsInitialized())
        {
            fbLoginModule.LoginWithReadPermissions();
        }
        else
        {
            InitFB();
            failedEvent.Trigger();
        }
    }

    private void OnInitComplete()
    {
        fbLoginModule.OnInitComplete -= OnInitComplete;
        UserService.UserWillUpdate += OnUserWillUpdate;
        ChooseLogin();
    }

    /// <summary>A login that leads to another account has had its welcome there. That is saved together with the change, so no kill earns another.</summary>
    private void OnUserWillUpdate(IUser from, IUser to)
    {
        if (to is not VaultraUser { Realm: var realm } || realm != LoginType.Facebook.ToRealm()) return;
        hasLinkConflict.Value = true;
        awardRewardCommand.Execute();
    }

    private void OnConnectivityChanged(bool online)
    {
        if (online && HasSession) gameSession.Sync(forceSync: true);
        else LogInUnlessDone();
    }

    private void LogInUnlessDone()
    {
        if (isOnline.Value && !HasSession && fbLoginModule.IsInitialized()) ChooseLogin();
    }

    private void ChooseLogin()
    {
        if (fbLoginModule.CurrentAccessToken() is { } token)
        {
            ShowFacebookLinked(token);
            CreateVaultraSession(new(LoginType.Facebook, token.TokenString));
        }
        else
        {
            CreateVaultraSession(Apple.IsLoggedIn ? new(LoginType.Apple, Apple.AuthorizationCode) : new(LoginType.Guest));
        }
    }

    private async void CreateVaultraSession(Login login)
    {
        if (!isOnline.Value) profile.RestoreLastLogin();
        if (!isOnline.Value || HasSession) return;
        NewSessionResult result = await gameSession.Login(login.Type, login.Token);
        hasVaultraSessionCreated = result is NewSessionResult.Success or NewSessionResult.UnlinkedAccount;
        switch (result)
        {
            case NewSessionResult.Success:
                BeginSession(login);
                break;
            case NewSessionResult.UnlinkedAccount:
                LinkVaultraAsync(login, () => BeginSession(login));
                break;
            case NewSessionResult.InvalidToken or NewSessionResult.Forbidden when login.Type == LoginType.Facebook:
                fbLoginModule.Logout();
                LoginWithReadPermissions();
                break;
        }
    }

    private void BeginSession(Login login)
    {
        Guard.CallEach(OnVaultraSessionsCreatedEvent);
        gameSession.Sync(forceSync: true);
        if (login.Type == LoginType.Facebook) CoroutineSurrogate.StartCoroutine(WelcomeAfterSync());
    }

    /// <summary>The game may have ended between the sign-in and the welcome. Given before the sync, it would make a conflict of a save that lacks it.</summary>
    private IEnumerator WelcomeAfterSync()
    {
        while (!gameSession.CanSync(forceSync: true)) yield return null;
        awardRewardCommand.Execute();
    }

    private void LinkFacebook(AccessToken token) => LinkVaultraAsync(new(LoginType.Facebook, token.TokenString), () =>
    {
        ShowFacebookLinked(token);
        awardRewardCommand.Execute(); // the invitation gives it with a flight of coins, but may have been left meanwhile
    });

    private void LinkApple()
    {
        Credential user = Apple.UserCredential;
        LinkVaultraAsync(new(LoginType.Apple, Apple.AuthorizationCode, new() { ["name"] = user.FirstName }), () =>
        {
            profile.ShowApple(user);
            LinkedWithVaultra = true;
            Guard.CallEach(OnAppleLoginLinkWithVaultra);
            Guard.CallEach(OnNonGuestAccountLinkedWithVaultraEvent);
        });
    }

    private async void LinkVaultraAsync(Login login, Action onLinked)
    {
        switch (await RequestLink(login))
        {
            case AccountLinkingResult.Success:
                onLinked?.Invoke();
                break;
            case AccountLinkingResult.Busy:
                CoroutineSurrogate.StartCoroutine(LinkAgainLater(login, onLinked));
                break;
            case AccountLinkingResult.Conflict:
                StateIdentifiers.InfoPopupState.Exit();
                hasVaultraSessionCreated = false;
                CreateVaultraSession(login);
                break;
            case AccountLinkingResult.Forbidden:
                LogOut(login);
                Popup.Open(accountAlreadyAssociatedPopup);
                break;
            case AccountLinkingResult.InvalidToken:
                LogOut(login);
                break;
            default:
                GiveUp(login);
                break;
        }
        if (hasLinkConflict.Value) gameSession.Sync(forceSync: true);
    }

    /// <summary>A login is linked to an account, so without a session a guest's comes first.</summary>
    private async Task<AccountLinkingResult> RequestLink(Login login)
    {
        if (!isOnline.Value) return AccountLinkingResult.Failed;
        loggingInEvent.Trigger();
        try
        {
            AccountLinkingResult result = (await gameSession.Link(login.Type, login.Token, login.Options)).Result;
            if (result != AccountLinkingResult.MustCreateSessionFirst) return result;
            if (await gameSession.Login(LoginType.Guest, null) != NewSessionResult.Success) return AccountLinkingResult.Failed;
            return (await gameSession.Link(login.Type, login.Token, null)).Result;
        }
        catch (InvalidDataException malformed)
        {
            Log.Exception(malformed);
            return AccountLinkingResult.Failed;
        }
    }

    private IEnumerator LinkAgainLater(Login login, Action onLinked)
    {
        while (hasSyncConflict.Value) yield return null; // the backend's client waits for the player to choose a save
        if (linkTryCount >= MAX_LINK_TRIES)
        {
            GiveUp(login);
            yield break;
        }
        linkTryCount++;
        yield return new WaitSeconds(SecondsBetweenLinkTries);
        LinkVaultraAsync(login, onLinked);
    }

    private void ShowFacebookLinked(AccessToken token)
    {
        profile.ShowFacebook(token.UserId);
        loggedInEvent.Trigger();
        LinkedWithVaultra = true;
        Guard.CallEach(OnNonGuestAccountLinkedWithVaultraEvent);
    }

    /// <summary>A login that stayed with the network would count as linked the next time.</summary>
    private void GiveUp(Login login)
    {
        LogOut(login);
        failedEvent.Trigger();
    }

    private void LogOut(Login login)
    {
        if (login.Type == LoginType.Facebook) fbLoginModule.Logout();
    }

    private void OnFacebookLoggedOut()
    {
        profile.ShowLoggedOut();
        loggedOutEvent.Trigger();
    }

    private void OnEngineHide(bool isGameShown)
    {
        if (isGameShown) nativePopup.Enter();
        else nativePopup.Exit();
    }
}
