namespace Game.Accounts.Apple;

/// <summary>Hears the platform's answers, on any thread.</summary>
public interface IAppleSignInBindingsListener
{
    void OnGetSignInState(string userId, bool signedIn, int errorCode, string errorMessage);

    /// <summary>An error code of 1 or more is a failure.</summary>
    void OnSignIn(Credential credential, int errorCode, string errorMessage);

    void OnSignInCredentialRevoked();
}

/// <summary>The edge to the platform. This one has no such sign-in and says so; one that has overrides the requests.</summary>
public class AppleSignInBindings
{
    private const int NotAvailableCode = 1;
    private const string NotAvailable = "Apple Sign In not available";

    private static readonly PerRun<AppleSignInBindings> current = new(static () => new());

    public static AppleSignInBindings Current
    {
        get => current.Value;
        set
        {
            value.Listener = current.Value.Listener;
            current.Value = value;
        }
    }

    /// <summary>Without one, requests are dropped.</summary>
    public IAppleSignInBindingsListener Listener { get; set; }

    public virtual bool IsSupported => false;

    public virtual void GetSignInStatus(string userId) => Listener?.OnGetSignInState(null, false, NotAvailableCode, NotAvailable);

    public virtual void SignIn(string userId) => Listener?.OnSignIn(new(), NotAvailableCode, NotAvailable);
}
