using System.Text.Json.Nodes;
using Game.Core;

namespace Services.StandIns;

/// <summary>Tells the country that the setting "code" names, or else that of the player's language.</summary>
public sealed class CountryStandIn : HttpStandIn
{
    protected override Task<HttpResponseMessage> Answer(HttpRequestMessage request)
    {
        string code = Setting("code") ?? (DeviceInfo.GetSystemLanguage().Split('-') is [_, .., { Length: 2 } region] ? region : "US");
        return Task.FromResult(Json(new JsonObject { ["country"] = new JsonObject { ["code"] = code, ["region"] = "" } }.ToJsonString()));
    }
}
