using Game.Core;

namespace Game.Accounts.Apple;

/// <summary>Asks the platform, one request of each kind at a time, and keeps the credentials that it gives.</summary>
public class DefaultAppleSignInService : DataAsset, IAppleSignInService, IServiceImplementation, IAppleSignInBindingsListener
{
    private readonly Lock dataLock = new();
    private readonly CredentialStore credentials = new();
    private TaskCompletionSource<SignInStatusOperationResult> pendingStatus;
    private TaskCompletionSource<SignInOperationResult> pendingSignIn;

    public event Action OnCredentialRevoked;

    public virtual bool IsSupported => AppleSignInBindings.Current.IsSupported;

    public virtual Task<SignInStatusOperationResult> GetSignInStatus()
    {
        Task<SignInStatusOperationResult> status; // kept before asking: the platform may answer inside the call
        Credential current;
        lock (dataLock)
        {
            if (pendingStatus != null) return pendingStatus.Task;
            current = credentials.Current;
            if (current == null) return Task.FromResult(new SignInStatusOperationResult(null));
            status = (pendingStatus = new(TaskCreationOptions.RunContinuationsAsynchronously)).Task;
        }
        AppleSignInBindings.Current.GetSignInStatus(current.UserId);
        return status;
    }

    public virtual Task<SignInOperationResult> SignIn()
    {
        Task<SignInOperationResult> signIn;
        lock (dataLock)
        {
            if (pendingSignIn != null) return pendingSignIn.Task;
            signIn = (pendingSignIn = new(TaskCreationOptions.RunContinuationsAsynchronously)).Task;
        }
        AskUnlessSignedIn();
        return signIn;
    }

    public virtual void SignOut()
    {
        lock (dataLock) credentials.ForgetCurrent();
    }

    public virtual void OnGetSignInState(string userId, bool signedIn, int errorCode, string errorMessage)
    {
        lock (dataLock) Complete(ref pendingStatus, new(signedIn ? credentials.GetCredential(userId) : null));
    }

    public virtual void OnSignIn(Credential credential, int errorCode, string errorMessage)
    {
        lock (dataLock)
        {
            if (pendingSignIn == null) return;
            if (errorCode < 1) credentials.MakeCurrent(credential);
            Complete(ref pendingSignIn, errorCode < 1 ? new(credential) : new(null, errorMessage ?? ""));
        }
    }

    /// <summary>Keeps what else the platform tells of a user, whether or not that one is signed in.</summary>
    public virtual void UpdateCredential(Credential credential)
    {
        lock (dataLock) credentials.Update(credential);
    }

    public virtual void OnSignInCredentialRevoked()
    {
        lock (dataLock)
            if (credentials.Current == null) return;
        EngineThreadDispatcher.Invoke(() => OnCredentialRevoked?.Invoke(), runImmediately: true);
    }

    public virtual void SetSelfAsImplementation() => AppleSignInServiceProvider.Implementation = this;

    public virtual void OnSetAsImplementation(object previousImplementation)
    {
        if (previousImplementation is DefaultAppleSignInService previous)
            (OnCredentialRevoked, previous.OnCredentialRevoked) = (OnCredentialRevoked + previous.OnCredentialRevoked, null);
        AppleSignInBindings.Current.Listener = this;
    }

    public virtual void OnRemovedAsImplementation() { }

    private async void AskUnlessSignedIn()
    {
        Credential known = (await GetSignInStatus()).Credential;
        if (known is { RefreshToken.Length: > 0 })
        {
            lock (dataLock) Complete(ref pendingSignIn, new(known));
        }
        else
        {
            EngineThreadDispatcher.Invoke(() => AppleSignInBindings.Current.SignIn(known?.UserId), runImmediately: true);
        }
    }

    private static void Complete<T>(ref TaskCompletionSource<T> pending, T result)
    {
        pending?.SetResult(result);
        pending = null;
    }
}
