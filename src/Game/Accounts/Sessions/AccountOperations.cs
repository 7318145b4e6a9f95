using System.Collections;
using Game.Accounts.Backend;
using Game.App;
using Game.Configuration;

namespace Game.Accounts.Sessions;

/// <summary>Tells the backend's client where to go. That brings back the last user, so it comes before their wallet and progress are read.</summary>
public sealed class SetVaultraEnvironmentOperation : LoadOperation
{
    [Field] private EnvironmentVariable currentEnvironment;

    protected override IEnumerator LoadInternalEnumerator()
    {
        VaultraService.SetURL(currentEnvironment.Settings.Vaultraurl);
        yield break;
    }
}

/// <summary>Sets the login going, without waiting for it. A sync follows, so it comes after wallet and progress.</summary>
public sealed class LoadSessionManager : LoadOperation
{
    [Field] private SessionManager sessionManager;

    protected override IEnumerator LoadInternalEnumerator()
    {
        sessionManager.InitFB();
        yield break;
    }
}
