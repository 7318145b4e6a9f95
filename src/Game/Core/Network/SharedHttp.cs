namespace Game.Core.Network;

public static class SharedHttp
{
    /// <summary>The client for all web requests. Limit each request by itself: the client's own limit is fixed by its first use.</summary>
    public static readonly HttpClient Client = new();

    /// <summary>The text at an address, or nothing if it cannot be had in time.</summary>
    public static async Task<string> TryGetText(string url, TimeSpan timeout)
    {
        try
        {
            return await Client.GetStringAsync(url).TimeoutAfter(timeout).ConfigureAwait(false);
        }
        catch (Exception fault) when (fault is HttpRequestException or TimeoutException or OperationCanceledException or InvalidOperationException or UriFormatException)
        {
            return null;
        }
    }
}
