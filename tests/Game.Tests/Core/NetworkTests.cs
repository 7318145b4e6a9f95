/*
 * Tests the network code against servers on this machine: a time server, PageServer for single web
 * replies, and sockets that stay silent. Settings or addresses point each request at its server,
 * and Wait blocks until the request is over. Silence or an unreadable reply must come back as null
 * or as an unsuccessful result, not as an exception.
 */
using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;
using System.Text;
using Engine.Objects;
using Engine.Tests;
using Game.Core;
using Game.Core.Network;
using Services.NetworkTime;
using Xunit;

namespace Game.Tests.Core;

public sealed class NetworkTests : IDisposable
{
    /// <summary>
    /// Short, because the tests that use it have to wait it out in full.
    /// </summary>
    private static readonly TimeSpan soon = TimeSpan.FromSeconds(0.5);

    private readonly TestRun game = new();
    private readonly NetworkSettings settings = DataAsset.Create<NetworkSettings>();

    public void Dispose() => game.Dispose();

    [Fact]
    public void TheServersTimeIsToldToTheMillisecond()
    {
        DateTime time = new(2031, 2, 3, 4, 5, 6, 789, DateTimeKind.Utc);
        using LocalTimeServer server = new(utcNow: () => time);
        string host = File.Exists("/etc/hosts") ? "localhost" : "127.0.0.1"; // the smallest systems know no name for themselves
        settings.SetTimeServer(() => (host, server.Port));
        Assert.Equal(time, Wait(NTPTime.GetDateTime(TimeSpan.FromSeconds(5))).Value, TimeSpan.FromMilliseconds(1));
    }

    [Fact]
    public void SilenceIsNoTime()
    {
        using UdpClient silent = new(new IPEndPoint(IPAddress.Loopback, 0));
        // The socket is bound, so the request arrives somewhere, but nothing reads or answers it.
        settings.SetTimeServer(() => ("127.0.0.1", ((IPEndPoint)silent.Client.LocalEndPoint).Port));
        Assert.Null(Wait(NTPTime.GetDateTime(soon)));
        // Names under .invalid are reserved and never resolve, so this fails at the lookup.
        settings.SetTimeServer(() => ("no.such.host.invalid", 123));
        Assert.Null(Wait(NTPTime.GetDateTime(soon)));
    }

    /// <summary>
    /// Seconds count from 1900 and the fraction is in parts of 2^32, so 1 &lt;&lt; 31 is half a
    /// second. The counter overflows in 2036: the small value 100 is read as 100 seconds after
    /// that, not as 1900. Zero means no time.
    /// </summary>
    [Theory]
    [InlineData(3_903_046_356, 1u << 31, "2023-09-07T03:32:36.500Z")]
    [InlineData(100, 0, "2036-02-07T06:29:56.000Z")]
    [InlineData(0, 0, null)]
    public void ARepliesTimeIsRead(uint seconds, uint fraction, string expected)
    {
        byte[] reply = new byte[48];
        BinaryPrimitives.WriteUInt32BigEndian(reply.AsSpan(40), seconds);
        BinaryPrimitives.WriteUInt32BigEndian(reply.AsSpan(44), fraction);
        Assert.Equal(expected, NTPTime.ReadTime(reply)?.ToString("yyyy-MM-ddTHH:mm:ss.fffZ"));
        // One byte less than a whole reply gives no time.
        Assert.Null(NTPTime.ReadTime(reply.AsSpan(0, 47)));
    }

    /// <summary>
    /// A country without a region succeeds with an empty region; without a country, the whole
    /// result is missing.
    /// </summary>
    [Theory]
    [InlineData("""{ "country": { "code": "FI", "region": "18" } }""", true, "FI", "18")]
    [InlineData("""{ "country": { "code": "FI" } }""", true, "FI", "")]
    [InlineData("""{ "city": "Turku" }""", false, null, null)]
    [InlineData("[]", false, null, null)]
    [InlineData("<html>", false, null, null)]
    [InlineData("", false, null, null)]
    public void ACountryIsReadOrMissing(string reply, bool success, string code, string region)
    {
        using PageServer server = new(reply);
        game.Host.Settings["Address.country"] = server.Address;
        OperationResult<Ip2Country.CountryData> result = Wait(Ip2Country.GetCountryAsync(TimeSpan.FromSeconds(5)));
        Assert.Equal((success, code, region), (result.Success, result.Result?.Code, result.Result?.Region));
    }

    /// <summary>
    /// The type is read whatever its case. An unknown type still succeeds, as None with an empty
    /// version, whereas text that isn't JSON gives no record.
    /// </summary>
    [Theory]
    [InlineData("""{ "upgradeType": "FORCED", "upgradeToVersion": "2.0" }""", AppUpgrade.Type.Forced, "2.0")]
    [InlineData("""{ "upgradeType": "perhaps" }""", AppUpgrade.Type.None, "")]
    [InlineData("nothing here", null, null)]
    public void AnUpgradeRecordIsReadOrMissing(string reply, AppUpgrade.Type? type, string version)
    {
        using PageServer server = new(reply);
        AppUpgrade.RequestOperation request = Wait(AppUpgrade.RequestUpdateTypeForThisAppVersionAsync(server.Address, TimeSpan.FromSeconds(5)));
        Assert.Equal((type != null, type, version), (request.Success, request.AppUpgradeConfig?.UpgradeType, request.AppUpgradeConfig?.UpgradeToVersion));
    }

    [Fact]
    public void AReplyWithoutEndIsNotWaitedFor()
    {
        using PageServer server = new($$"""{ "upgradeType": "forced"{{new string(' ', 5 << 20)}}}""");
        // The JSON is closed properly, but 5 << 20 blanks, over five million bytes, make it too
        // long to be accepted.
        Assert.False(Wait(AppUpgrade.RequestUpdateTypeForThisAppVersionAsync(server.Address, TimeSpan.FromSeconds(5))).Success);
    }

    [Theory]
    [InlineData("https", true)]
    [InlineData("http", false)]
    public void AnUpgradeIsOrderedOnlyByWhoCanBeTrusted(string scheme, bool isTrusted)
    {
        // Answers for this host within the process. Both schemes get the same reply, so only the
        // scheme decides the outcome.
        SharedHttp.AnswerFor("far.invalid", static (_, _) => Task.FromResult(new HttpResponseMessage { Content = new StringContent("""{ "upgradeType": "emergency" }""") }));
        Assert.Equal(isTrusted, Wait(AppUpgrade.RequestUpdateTypeForThisAppVersionAsync($"{scheme}://far.invalid")).Success);
    }

    /// <summary>
    /// https may go anywhere and http only to this machine; another scheme is refused even for
    /// localhost.
    /// </summary>
    [Theory]
    [InlineData("https://far.example/x", true)]
    [InlineData("http://127.0.0.1:80", true)]
    [InlineData("http://far.example", false)]
    [InlineData("ftp://localhost", false)]
    [InlineData("no address", false)]
    public void OnlyWhatLeavesTheMachineHasToBeEncrypted(string url, bool isPrivate) => Assert.Equal(isPrivate, SharedHttp.IsPrivate(url));

    [Fact]
    public void AServerThatKeepsSilentIsLeftAfterTwoSeconds()
    {
        TcpListener silent = new(IPAddress.Loopback, 0);
        silent.Start();
        // The system completes the connection although nobody accepts it, so the request waits for
        // a reply. No time is passed here, which leaves the ending to the default limit.
        Assert.False(Wait(AppUpgrade.RequestUpdateTypeForThisAppVersionAsync($"http://{silent.LocalEndpoint}/")).Success);
        silent.Stop();
    }

    private static T Wait<T>(Task<T> task)
    {
        // Eight seconds are more than any limit the tests pass, so a request can end by its own
        // limit first.
        Assert.True(SpinWait.SpinUntil(() => task.IsCompleted, 8000));
        return task.IsCompletedSuccessfully ? task.Result : throw task.Exception;
    }

    /// <summary>Answers one request with a page.</summary>
    private sealed class PageServer : IDisposable
    {
        /// <summary>
        /// Port 0 lets the system choose a free one, which is known only after Start; the address
        /// is therefore built after it.
        /// </summary>
        private readonly TcpListener listener = new(IPAddress.Loopback, 0);

        public PageServer(string page)
        {
            listener.Start();
            Address = $"http://{listener.LocalEndpoint}/";
            Task.Run(async () =>
            {
                using TcpClient client = await listener.AcceptTcpClientAsync();
                NetworkStream stream = client.GetStream();
                // Waits for the first bytes of the request only; what it asks for doesn't matter.
                await stream.ReadAtLeastAsync(new byte[4096], 1);
                try
                {
                    // The length is counted in UTF-8 bytes, not characters, or a page beyond ASCII
                    // would be cut short.
                    await stream.WriteAsync(
                        Encoding.UTF8.GetBytes($"HTTP/1.1 200 OK\r\nContent-Length: {Encoding.UTF8.GetByteCount(page)}\r\nConnection: close\r\n\r\n{page}"));
                }
                catch (IOException)
                {
                    // Whoever asked has heard enough.
                }
            });
        }

        public string Address { get; }

        public void Dispose() => listener.Stop();
    }
}
