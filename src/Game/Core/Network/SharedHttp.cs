namespace Game.Core.Network;

public static class SharedHttp
{
    /// <summary>The client for all web requests. Limit each request by itself: the client's own limit is fixed by its first use.</summary>
    public static readonly HttpClient Client = new();
}
