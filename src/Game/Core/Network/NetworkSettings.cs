namespace Game.Core.Network;

/// <summary>Where the game asks for the time and the country.</summary>
public sealed class NetworkSettings : ResourceAssetSingleton<NetworkSettings>
{
    [Field] private string timeServerHost = "pool.ntp.org";
    [Field] private int timeServerPort = 123;
    [Field] private string countryServiceUrl = "";

    public string TimeServerHost => timeServerHost;
    public int TimeServerPort => timeServerPort;
    /// <summary>Answers with the country of whoever asks. Empty if there is no such service.</summary>
    public string CountryServiceUrl => countryServiceUrl;

    /// <summary>Asks another time server from now on.</summary>
    public void SetTimeServer(string host, int port) => (timeServerHost, timeServerPort) = (host, port);
    public void SetCountryService(string url) => countryServiceUrl = url;
}
