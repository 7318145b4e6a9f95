using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Services.ContentServer;

/// <summary>
/// Serves a folder to this machine only, as a content server would: latest.txt, the catalogues, the bundles and the
/// upgrade record below the platform's and the build's names. See <see cref="ContentRelease"/> for how they come there.
/// </summary>
public sealed class LocalContentServer : IDisposable
{
    private readonly TcpListener listener = new(IPAddress.Loopback, 0);
    private readonly string folder;

    public LocalContentServer(string folder)
    {
        this.folder = Path.GetFullPath(folder) + Path.DirectorySeparatorChar;
        listener.Start();
        _ = Listen();
    }

    public string Address => $"http://{listener.LocalEndpoint}";

    public void Dispose() => listener.Stop();

    private async Task Listen()
    {
        try
        {
            while (true) _ = Answer(await listener.AcceptTcpClientAsync().ConfigureAwait(false));
        }
        catch (Exception fault) when (fault is ObjectDisposedException or SocketException or InvalidOperationException)
        {
            // The server was closed.
        }
    }

    private async Task Answer(TcpClient client)
    {
        using (client)
        {
            try
            {
                await using NetworkStream stream = client.GetStream();
                using StreamReader reader = new(stream, Encoding.ASCII, false, 1024, true);
                string request = await reader.ReadLineAsync().ConfigureAwait(false);
                while (await reader.ReadLineAsync().ConfigureAwait(false) is { Length: > 0 }) { } // its headers change nothing here
                await Send(stream, Find(request)).ConfigureAwait(false);
            }
            catch (IOException)
            {
                // The game hung up.
            }
        }
    }

    /// <summary>The file that "GET /a/b HTTP/1.1" asks for, if it lies in the folder.</summary>
    private string Find(string request)
    {
        if (request?.Split(' ') is not ["GET", ['/', .. string path], _]) return null;
        string file = Path.GetFullPath(Path.Combine(folder, Uri.UnescapeDataString(path)));
        return file.StartsWith(folder, StringComparison.Ordinal) && File.Exists(file) ? file : null;
    }

    private static async Task Send(Stream stream, string file)
    {
        await using Stream content = file == null ? Stream.Null : File.OpenRead(file);
        string head = $"HTTP/1.1 {(file == null ? "404 Not Found" : "200 OK")}\r\nContent-Length: {content.Length}\r\nConnection: close\r\n\r\n";
        await stream.WriteAsync(Encoding.ASCII.GetBytes(head)).ConfigureAwait(false);
        await content.CopyToAsync(stream).ConfigureAwait(false);
    }
}
