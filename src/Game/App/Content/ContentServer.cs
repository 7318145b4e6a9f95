using System.Globalization;
using System.Text.Json;
using Game.Core.Network;

namespace Game.App.Content;

/// <summary>The server that keeps newer content. Callable from every thread.</summary>
internal sealed class ContentServer(string address)
{
    private static readonly TimeSpan latestPatience = TimeSpan.FromSeconds(2);
    /// <summary>The longest silence in the middle of a download.</summary>
    private static readonly TimeSpan patience = TimeSpan.FromSeconds(20);

    public string AddressOfLatest => $"{address}/latest.txt";
    public string AddressOfCatalog(int version) => $"{address}/{version}/catalog_{version}.json";

    /// <summary>Whether a fault lies with the network, the server or the disk, which the game has to live with.</summary>
    public static bool IsExpected(Exception fault) =>
        fault is HttpRequestException or OperationCanceledException or IOException or InvalidDataException
            or UnauthorizedAccessException or JsonException or FormatException or OverflowException;

    public async Task<int> ReadLatestVersion() =>
        int.Parse((await ReadText(AddressOfLatest, latestPatience).ConfigureAwait(false)).Trim(), NumberStyles.None, CultureInfo.InvariantCulture);

    public async Task<ContentCatalog> ReadCatalog(int version) =>
        ContentCatalog.Parse(await ReadText(AddressOfCatalog(version), patience).ConfigureAwait(false), version);

    /// <param name="version">The release that has the bundle.</param>
    /// <param name="bundle">What to download.</param>
    /// <param name="target">Gets its bytes.</param>
    /// <param name="onArrived">Called with the number of bytes of each piece.</param>
    public async Task Download(int version, ContentBundle bundle, Stream target, Action<int> onArrived)
    {
        using CancellationTokenSource silence = new(patience);
        using HttpResponseMessage response = await SharedHttp.Client
            .GetAsync(Check($"{address}/{version}/{bundle.Name}"), HttpCompletionOption.ResponseHeadersRead, silence.Token).ConfigureAwait(false);
        response.EnsureSuccessStatusCode();
        await using Stream source = await response.Content.ReadAsStreamAsync(silence.Token).ConfigureAwait(false);
        byte[] piece = new byte[1 << 16];
        long left = bundle.Size;
        while (await source.ReadAsync(piece, silence.Token).ConfigureAwait(false) is > 0 and int count)
        {
            if ((left -= count) < 0) throw new InvalidDataException($"{bundle.Name} is longer than its catalogue says.");
            await target.WriteAsync(piece.AsMemory(0, count), silence.Token).ConfigureAwait(false);
            onArrived(count);
            silence.CancelAfter(patience);
        }
    }

    private static async Task<string> ReadText(string url, TimeSpan patience)
    {
        using CancellationTokenSource limit = new(patience);
        return await SharedHttp.Client.GetStringAsync(Check(url), limit.Token).ConfigureAwait(false);
    }

    /// <summary>Content must not be changed on its way, so it comes encrypted unless it never leaves this machine.</summary>
    private static string Check(string url) => SharedHttp.IsPrivate(url) ? url : throw new UriFormatException("Content is loaded by HTTPS only.");
}
