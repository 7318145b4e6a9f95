namespace Game.Core.Network;

/// <summary>Where the game asks for the time and the country.</summary>
public sealed class NetworkSettings : ResourceAssetSingleton<NetworkSettings>
{
    private const int UsualTimePort = 123;

    [Field] private string countryServiceUrl = "";

    private Func<(string Host, int Port)> findTimeServer = static () => ("", UsualTimePort);

    /// <summary>May take a moment, so ask on a worker.</summary>
    public (string Host, int Port) TimeServer =>
        Uri.TryCreate($"ntp://{Application.Setting("Address", "time")}", UriKind.Absolute, out Uri named) && named.Host != ""
            ? (named.IdnHost, named.Port < 0 ? UsualTimePort : named.Port)
            : findTimeServer();

    /// <summary>Answers with the country of whoever asks. Empty if there is no such service.</summary>
    public string CountryServiceUrl => Application.Setting("Address", "country") ?? countryServiceUrl;

    /// <summary>Says who tells the time when the machine's settings name nobody.</summary>
    public void SetTimeServer(Func<(string Host, int Port)> find) => findTimeServer = find;
}
