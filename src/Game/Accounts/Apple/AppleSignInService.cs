using System.Collections;
using System.Text;
using Game.Core;
using Game.Core.Bootstrap;
using Game.Debug;

namespace Game.Accounts.Apple;

/// <summary>Whether the player is signed in with the device's own account. Where the platform has none, it never starts.</summary>
[DebuggableClass("AppleSignIn Service")]
public sealed class AppleSignInService : BootstrapServiceBase<AppleSignInService>
{
    public enum ErrorCode { ServiceNotInitialized, AppleLoginError, DisabledOnEditor }

    private Action onUserLoggedIn;
    private Routine statusCheck;
    private bool isInitialized, isBusy;

    /// <summary>Whoever subscribes while the player is logged in is called at once, and never again.</summary>
    public event Action OnUserLoggedInEvent
    {
        add
        {
            if (IsLoggedIn) value();
            else onUserLoggedIn += value;
        }
        remove => onUserLoggedIn -= value;
    }

    public event Action<ErrorCode> OnUserLoginFailedEvent;
    public event Action OnUserLogoutEvent;

    public bool IsAvailable => Library.IsSupported;
    public bool IsLoggedIn => UserCredential != null;
    public Credential UserCredential { get; private set; }
    /// <summary>What the backend takes as proof, while the player is logged in.</summary>
    public string AuthorizationCode => UserCredential?.AuthorizationCode is { } code ? Encoding.ASCII.GetString(code) : "";

    private static IAppleSignInService Library => AppleSignInServiceProvider.Implementation;

    public override void Initialize()
    {
        if (!IsAvailable) return;
        DebugMenu.RegisterDebuggableObject(this);
        Library.OnCredentialRevoked += DispatchOnUserLogOut;
        ApplicationEvents.Paused += _ => CheckStatus();
        CheckStatus();
    }

    public void Login()
    {
        if (!MayAct()) return;
        if (IsLoggedIn) Guard.CallEach(onUserLoggedIn);
        else CoroutineSurrogate.StartCoroutine(PerformRegularLoginEnumerator());
    }

    public void Logout()
    {
        if (!MayAct() || !IsLoggedIn) return;
        Library.SignOut();
        DispatchOnUserLogOut();
    }

    [DebuggableAction("Login")]
    public void DebugLoginWithAppleID()
    {
        OnUserLoginFailedEvent += OnFailed;
        OnUserLoggedInEvent += OnLoggedIn;
        Login();

        void OnLoggedIn() => Tell("On Logged In");
        void OnFailed(ErrorCode error) => Tell($"On Login Failed: error code: {error}");

        void Tell(string outcome)
        {
            OnUserLoggedInEvent -= OnLoggedIn;
            OnUserLoginFailedEvent -= OnFailed;
            Log.Info(outcome);
        }
    }

    [DebuggableAction("Print Its Logged In")]
    public void DebugPrintIsLoggedIn() => Log.Info($"Is Logged In: {IsLoggedIn}");

    [DebuggableAction("Print User Data")]
    public void DebugUserData()
    {
        if (UserCredential is { } user) Log.Info($"User ID: {user.UserId}\nUser Email: {user.Email}\nUser Username: {user.FirstName}");
        else Log.Error($"There's no user credential, are you logged in? {IsLoggedIn}");
    }

    private bool MayAct()
    {
        if (!isInitialized) Guard.CallEach(OnUserLoginFailedEvent, ErrorCode.ServiceNotInitialized);
        return isInitialized && !isBusy;
    }

    private void CheckStatus()
    {
        CoroutineSurrogate.StopAndClear(ref statusCheck);
        statusCheck = CoroutineSurrogate.StartCoroutine(CheckStatusEnumerator());
    }

    private IEnumerator CheckStatusEnumerator()
    {
        Task<SignInStatusOperationResult> status = Library.GetSignInStatus();
        yield return status;
        bool wasLoggedIn = IsLoggedIn;
        UserCredential = status is { IsCompletedSuccessfully: true, Result.Success: true } ? status.Result.Credential : null;
        isInitialized = true;
        if (IsLoggedIn == wasLoggedIn) yield break;
        if (IsLoggedIn) Guard.CallEach(onUserLoggedIn);
        else DispatchOnUserLogOut();
    }

    private IEnumerator PerformRegularLoginEnumerator()
    {
        isBusy = true;
        Task<SignInOperationResult> signIn = Library.SignIn();
        yield return signIn;
        isBusy = false;
        if (signIn.Result.Success)
        {
            UserCredential = signIn.Result.Credential;
            Guard.CallEach(onUserLoggedIn);
            yield break;
        }
        Log.Error("AppleSignInService :: PerformRegularLoginEnumerator :: " + signIn.Result.Error);
        Guard.CallEach(OnUserLoginFailedEvent, ErrorCode.AppleLoginError);
    }

    private void DispatchOnUserLogOut()
    {
        UserCredential = null;
        Log.Info($"AppleSignInService :: DispatchOnUserLogOut ::  Is Logged in: {IsLoggedIn}");
        Guard.CallEach(OnUserLogoutEvent);
    }
}
