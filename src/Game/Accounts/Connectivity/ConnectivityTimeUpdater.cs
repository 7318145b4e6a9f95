using System.Collections;
using Game.Core;
using Game.Core.Network;
using Game.Variables;

namespace Game.Accounts.Connectivity;

/// <summary>Keeps the flag that tells whether the game is online: it is once a time server has answered, until the network is gone.</summary>
public sealed class ConnectivityTimeUpdater : Behaviour
{
    private static readonly WaitSeconds betweenQueries = new(1), betweenChecks = new(5);
    private static readonly TimeSpan queryTimeout = TimeSpan.FromSeconds(10);

    [Field] private ServerlessDateSystem dateSystem;
    [Field] private BoolVariable isOnline;
    [Field] private BoolVariable configurationInitialized;

    private bool hasUpdated;

    protected override void Begin() => StartRoutine(CheckConnection());

    private IEnumerator CheckConnection()
    {
        while (!configurationInitialized.Value) yield return null;
        while (true)
        {
            while (!hasUpdated)
            {
                if (DeviceInfo.IsNetworkReachable) StartRoutine(GetNTPOnlineTimeStamp());
                yield return betweenQueries;
            }
            do yield return betweenChecks;
            while (DeviceInfo.IsNetworkReachable);
            hasUpdated = false;
            isOnline.Value = false;
        }
    }

    /// <summary>Several may be under way. The first answer counts.</summary>
    private IEnumerator GetNTPOnlineTimeStamp()
    {
        Task<DateTime?> query = NTPTime.GetDateTime(queryTimeout);
        yield return query;
        if (hasUpdated || !query.IsCompletedSuccessfully || query.Result is not { } time) yield break;
        hasUpdated = true;
        dateSystem.RegisterOnlineTimestampAnchor(time);
        isOnline.Value = true;
    }
}
