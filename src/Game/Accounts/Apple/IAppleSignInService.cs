using Game.Core;

namespace Game.Accounts.Apple;

/// <summary>The platform's own sign-in. Callers of a request that is under way share its answer.</summary>
public interface IAppleSignInService
{
    /// <summary>Raised when the platform takes back the current credential. Forgetting it is up to the listener.</summary>
    event Action OnCredentialRevoked;

    bool IsSupported { get; }

    Task<SignInOperationResult> SignIn();

    void SignOut();

    /// <summary>Whether the user who signed in last still is.</summary>
    Task<SignInStatusOperationResult> GetSignInStatus();
}

public class OperationResult(string error)
{
    public string Error { get; } = error;
    public bool Success => Error == null;
}

public sealed class SignInOperationResult(Credential credential, string error = null) : OperationResult(error)
{
    public Credential Credential { get; } = credential;
}

public sealed class SignInStatusOperationResult(Credential credential) : OperationResult(null)
{
    public Credential Credential { get; } = credential;
    public bool IsSignedIn => Credential != null;
}

public static class AppleSignInServiceProvider
{
    public static IAppleSignInService Implementation
    {
        get => ServiceProvider<IAppleSignInService, DefaultAppleSignInService>.Implementation;
        set => ServiceProvider<IAppleSignInService, DefaultAppleSignInService>.Implementation = value;
    }
}
