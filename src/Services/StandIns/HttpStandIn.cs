using System.Net;
using System.Text;
using Engine.Objects;
using Game.Core.Network;

namespace Services.StandIns;

/// <summary>Stands in for a web server: it takes the requests for its host before they would leave the program.</summary>
public abstract class HttpStandIn : StandIn
{
    [Field] private string host = "";

    /// <summary>Takes a request as the network would: late, with a server's fault while failing, and not at all while offline.</summary>
    public async Task<HttpResponseMessage> Receive(HttpRequestMessage request, CancellationToken cancellation)
    {
        await Delay(cancellation).ConfigureAwait(ConfigureAwaitOptions.ForceYielding);
        return Condition switch
        {
            Condition.Offline => throw new HttpRequestException(HttpRequestError.ConnectionError, $"{Name} is offline."),
            Condition.Failing => new(HttpStatusCode.ServiceUnavailable),
            _ => await Answer(request).ConfigureAwait(false),
        };
    }

    /// <summary>Called on a worker, perhaps on several at once.</summary>
    protected abstract Task<HttpResponseMessage> Answer(HttpRequestMessage request);

    protected override void Connect() => SharedHttp.AnswerFor(host, Receive);

    protected static HttpResponseMessage Json(string body, HttpStatusCode status = HttpStatusCode.OK) =>
        new(status) { Content = new StringContent(body, Encoding.UTF8, "application/json") };
}
