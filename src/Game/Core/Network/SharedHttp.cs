using System.Collections.Concurrent;

namespace Game.Core.Network;

/// <summary>The way of every web request: to the network, or to whoever answers for its host within the program.</summary>
public static class SharedHttp
{
    /// <summary>Names with this ending belong to nobody, so requests for them never leave the program.</summary>
    private const string NoRealHost = ".invalid";

    /// <summary>In bytes, and far above what any server has to say. Bundles of content are no replies: they go to disk piece by piece.</summary>
    private const int LongestReply = 4 << 20;

    private static readonly PerRun<ConcurrentDictionary<string, Answer>> ownHosts = new(static () => new(StringComparer.OrdinalIgnoreCase));
    private static readonly Lazy<HttpClient> client = new(static () => CreateClient(new SocketsHttpHandler { UseCookies = false }));

    public delegate Task<HttpResponseMessage> Answer(HttpRequestMessage request, CancellationToken cancellation);

    /// <summary>The client for all web requests. Limit each request by itself: the client's own limit is fixed by its first use.</summary>
    public static HttpClient Client => client.Value;

    /// <summary>For requests that need a handler of their own for the network. A reply that is too long counts as none.</summary>
    public static HttpClient CreateClient(HttpMessageHandler network) => new(new Router(network)) { MaxResponseContentBufferSize = LongestReply };

    /// <summary>Whether nobody can read or change on its way what is sent there: it is encrypted, or never leaves this machine.</summary>
    public static bool IsPrivate(string url) =>
        Uri.TryCreate(url, UriKind.Absolute, out Uri address) && (address.Scheme == Uri.UriSchemeHttps || address is { Scheme: "http", IsLoopback: true });

    /// <summary>Has the requests for a host, and for all names below it, answered within the program.</summary>
    public static void AnswerFor(string host, Answer answer) => ownHosts.Value[host] = answer;

    /// <summary>The text at an address, or nothing if it cannot be had in time.</summary>
    public static async Task<string> TryGetText(string url, TimeSpan timeout)
    {
        try
        {
            return await Client.GetStringAsync(url).TimeoutAfter(timeout).ConfigureAwait(false);
        }
        catch (Exception fault)
            when (fault is HttpRequestException or TimeoutException or OperationCanceledException or InvalidOperationException or UriFormatException)
        {
            return null;
        }
    }

    private sealed class Router(HttpMessageHandler network) : DelegatingHandler(network)
    {
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellation)
        {
            string host = request.RequestUri.Host;
            foreach ((string own, Answer answer) in ownHosts.Value)
                if (host == own || host.EndsWith('.' + own, StringComparison.Ordinal)) return answer(request, cancellation);
            return host.EndsWith(NoRealHost, StringComparison.Ordinal)
                ? Task.FromException<HttpResponseMessage>(new HttpRequestException(HttpRequestError.NameResolutionError, $"Nobody answers for {host}."))
                : base.SendAsync(request, cancellation);
        }
    }
}
