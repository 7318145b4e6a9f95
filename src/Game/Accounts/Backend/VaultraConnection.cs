/*
 * Sends requests to the backend and turns every outcome into a Reply, so callers look at a status
 * instead of catching exceptions. SendAsync notes address and token at the call, then works on the
 * thread pool with an HttpClient that Connect creates at the first use. IsTrusted decides in the
 * TLS handshake who may answer, and its exception comes back through SendAsync as the Unverified
 * reason. Pin replaces the client so that later requests shake hands anew.
 */
using System.Net;
using System.Net.Http.Headers;
using System.Net.Security;
using System.Security.Cryptography.X509Certificates;
using Game.Core.Network;

namespace Game.Accounts.Backend;

/// <summary>What the backend said. Without a status it said nothing, and the reason tells why.</summary>
internal readonly struct Reply(HttpStatusCode? status, string reason, string body = "")
{
    public const string Unverified = "Invalid response -- Unverified public key";

    public HttpStatusCode? Status { get; } = status;
    public string Reason { get; } = reason ?? "";
    public string Body { get; } = body;
    /// <summary>
    /// False without a status, as null matches no range. Redirects aren't followed, so a 302
    /// arrives here and counts as no success.
    /// </summary>
    public bool IsSuccess => (int?)Status is >= 200 and < 300;
    public bool IsUnverified => Status == null && Reason == Unverified;
}

/// <summary>The line to the backend: its address, the session's token, and who is trusted to answer there.</summary>
internal sealed class VaultraConnection : IDisposable
{
    private const string VaultraVersion = "1.0";
    private static readonly TimeSpan timeout = TimeSpan.FromSeconds(30);

    /// <summary>
    /// Lazy lets only one thread create the client, even when several first requests run at once.
    /// </summary>
    private Lazy<HttpClient> client;
    /// <summary>
    /// Only scheme, host and port reach a request, because SendAsync resolves a path with a leading
    /// slash against it.
    /// </summary>
    private Uri address;
    private string publicKeyForPinning;

    public VaultraConnection() => client = new(Connect);

    public bool HasAddress => address != null;
    /// <summary>Goes with every request while there is one.</summary>
    public string SessionToken { get; set; }

    public void SetAddress(string url)
    {
        // A refused address also clears the one before, so HasAddress turns false and operations
        // stop at their first check.
        address = SharedHttp.IsPrivate(url) ? new(url) : null;
        if (address == null) Log.Error("The backend's address has to begin with https://, unless it is on this machine. Nothing is saved to the cloud.");
    }

    public void Pin(string publicKey)
    {
        // Set before the new client exists, so each of its handshakes sees this key. Null ends the
        // pinning.
        publicKeyForPinning = publicKey;
        Dispose(); // connections that stand were not checked
        client = new(Connect);
    }

    /// <summary>Never fails, and does all its work on another thread.</summary>
    public Task<Reply> SendAsync(HttpMethod method, string resource, string json = null)
    {
        (Uri server, string token) = (address, SessionToken);
        // Plain http has no handshake, so IsTrusted would never run and the key would go
        // unchecked.
        if (publicKeyForPinning != null && server?.Scheme == "http") return Task.FromResult(new Reply(null, Reply.Unverified));
        return Task.Run(async () =>
        {
            try
            {
                using HttpRequestMessage request = new(method, new Uri(server, $"/v{VaultraVersion}/{resource}"));
                if (token != null) request.Headers.Authorization = new("Bearer", token);
                if (json != null) request.Content = new StringContent(json, new MediaTypeHeaderValue("application/json"));
                using HttpResponseMessage response = await client.Value.SendAsync(request);
                // An error status such as 500 is still a reply. The body is read inside the try,
                // so a line that breaks halfway gives a Reply without a status.
                return new Reply(response.StatusCode, response.ReasonPhrase, await response.Content.ReadAsStringAsync());
            }
            catch (Exception fault)
            {
                // The HTTP stack may wrap what the handshake threw, so the innermost exception is
                // examined. A timeout or a missing address ends here too, as a failed connection.
                return new Reply(null, fault.GetBaseException() is UnverifiedKeyException ? Reply.Unverified : "Connection failed:" + fault.Message);
            }
        });
    }

    public void Dispose()
    {
        // Asking first avoids creating a client only to dispose of it.
        if (client.IsValueCreated) client.Value.Dispose();
    }

    private HttpClient Connect()
    {
        SocketsHttpHandler network = new() { AllowAutoRedirect = false, SslOptions = { RemoteCertificateValidationCallback = IsTrusted } };
        HttpClient connected = SharedHttp.CreateClient(network);
        connected.Timeout = timeout;
        return connected;
    }

    /// <summary>Runs in the handshake, before a token has been sent.</summary>
    private bool IsTrusted(object sender, X509Certificate certificate, X509Chain chain, SslPolicyErrors errors)
    {
        if (publicKeyForPinning is { } pinned)
        {
            Log.Info("Verifying certificate.");
            // Compares the bare key bytes, without the algorithm identifier that some tools
            // include in their export; the Base64 text has to match exactly. Throwing instead of
            // returning false lets SendAsync tell a wrong key from other certificate errors.
            if (certificate == null || Convert.ToBase64String(certificate.GetPublicKey()) != pinned) throw new UnverifiedKeyException();
        }
        // The usual chain and host name checks must pass as well, so a matching key doesn't excuse
        // an expired certificate.
        return errors == SslPolicyErrors.None;
    }

    private sealed class UnverifiedKeyException : Exception;
}
