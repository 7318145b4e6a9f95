/*
 * Takes the Apple sign-in through its event-based service and its task-based one, first without a
 * platform that answers, then with the Platform class below. Platform is installed as the current
 * bindings, counts the requests to sign in, and replies through its listener when a test calls
 * Answer. The long test builds up state step by step, so the order of its calls matters for the
 * events, stored names and dialogs it expects.
 */
using Game.Accounts.Apple;
using Game.Persistence;
using Xunit;

namespace Game.Tests.Accounts;

public sealed class AppleSignInTests
{
    private static AppleSignInService Service => AppleSignInService.Instance;
    private static IAppleSignInService SignIns => AppleSignInServiceProvider.Implementation;

    [Fact]
    public void OnThisPlatformItIsNotAvailable()
    {
        using PlayedGame game = new();
        AppleSignInService.ErrorCode? failure = null;
        Service.OnUserLoginFailedEvent += code => failure = code;
        // The service has not been initialized, and the failure must be reported before Login
        // returns, as no frame is played in between.
        Service.Login();
        Assert.Equal((false, AppleSignInService.ErrorCode.ServiceNotInitialized), (Service.IsAvailable, failure));

        Task<SignInOperationResult> signIn = SignIns.SignIn();
        game.PlayUntil(() => signIn is { IsCompleted: true, Result.Error: "Apple Sign In not available" });
    }

    [Fact]
    public void WhereThePlatformAnswersOneSignsInAndOutAndTheNamesAreKept()
    {
        using PlayedGame game = new(settings: new() { ["Network.condition"] = "offline" });
        Platform platform = new();
        AppleSignInBindings.Current = platform;
        List<string> told = [];
        Service.OnUserLoggedInEvent += () => told.Add("in " + Service.AuthorizationCode);
        Service.OnUserLogoutEvent += () => told.Add("out");
        Service.Initialize();
        game.Frame();

        Service.Login();
        // Login is still waiting, and both calls join one pending request: the same task comes
        // back, and no further dialog is counted.
        Assert.Same(SignIns.SignIn(), SignIns.SignIn());
        platform.Answer(game, new() { UserId = "ann", FirstName = "Ann", IdentityToken = [1], AuthorizationCode = [65], AuthorizedScopes = [0] });
        Service.Logout();
        Service.Login();
        // Carries no first name, yet the stored credential below keeps "Ann" from the first
        // answer, while token and code are the new bytes 2 and 66, written in Base64.
        platform.Answer(game, new() { UserId = "ann", IdentityToken = [2], AuthorizationCode = [66], AuthorizedScopes = [AuthorizationScope.Email] });
        Assert.Equal(
            """[null,"Ann",null,"ann",null,[1],"Ag==","Qg==",null,false]""",
            MessagePack.MessagePackSerializer.ConvertToJson(
                StoredValue.Write(PersistenceService.Get<CredentialData>("ann", "KVAppleSignIn", PersistenceScope.Device))));

        ((DefaultAppleSignInService)SignIns).UpdateCredential(new() { UserId = "bob", IdentityToken = [3], AuthorizationCode = [67] });
        ((DefaultAppleSignInService)SignIns).UpdateCredential(new() { UserId = "ann", Email = "ann@example.org", IdentityToken = [4], AuthorizationCode = [68] });
        // Ann's record was updated last, so it is hers that comes back, not Bob's: the name from
        // the first sign-in together with the new email.
        Task<SignInStatusOperationResult> status = SignIns.GetSignInStatus();
        game.PlayUntil(() => status is { IsCompleted: true, Result.Credential: { UserId: "ann", FirstName: "Ann", Email: "ann@example.org" } });

        // The platform now denies the sign-in; coming back from a pause makes the service ask
        // again, which yields the last "out".
        platform.IsSignedIn = false;
        game.SetPaused(true);
        game.SetPaused(false);
        game.Play(0.1);
        // The letters are the authorization codes 65 and 66 read as text.
        Assert.Equal(["in A", "out", "in B", "out"], told);
        Assert.Equal(2, platform.Dialogs);
    }

    private sealed class Platform : AppleSignInBindings
    {
        public bool IsSignedIn { get; set; } = true;
        public int Dialogs { get; private set; }
        public override bool IsSupported => true;

        public override void GetSignInStatus(string userId) => Listener.OnGetSignInState(userId, IsSignedIn, 0, null);
        /// <summary>
        /// Counts the request and leaves it open until Answer is called.
        /// </summary>
        public override void SignIn(string userId) => Dialogs++;

        public void Answer(PlayedGame game, Credential credential)
        {
            // Time passes before the reply, so the request is pending over several steps of the
            // game as with a real dialog.
            game.Play(0.1);
            Listener.OnSignIn(credential, 0, null);
            game.PlayUntil(static () => Service.IsLoggedIn);
        }
    }
}
