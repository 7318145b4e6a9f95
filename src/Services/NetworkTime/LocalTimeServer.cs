using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;

namespace Services.NetworkTime;

/// <summary>Answers time requests on this machine, where there is no internet or a test wants another time.</summary>
public sealed class LocalTimeServer : IDisposable
{
    private const int PacketLength = 48;
    private const int OriginateTime = 24, ReceiveTime = 32, TransmitTime = 40;
    private const byte Version3 = 3 << 3, Server = 4, Primary = 1;

    private static readonly DateTime epoch = new(1900, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    private readonly UdpClient socket;
    private readonly Func<DateTime> utcNow;

    /// <param name="port">Any free one if left out.</param>
    /// <param name="utcNow">The time to tell; this machine's if left out.</param>
    public LocalTimeServer(int port = 0, Func<DateTime> utcNow = null)
    {
        this.utcNow = utcNow ?? (static () => DateTime.UtcNow);
        socket = new(new IPEndPoint(IPAddress.Loopback, port));
        _ = Answer();
    }

    public int Port => ((IPEndPoint)socket.Client.LocalEndPoint).Port;

    public void Dispose() => socket.Dispose();

    private async Task Answer()
    {
        try
        {
            while (true)
            {
                UdpReceiveResult request = await socket.ReceiveAsync().ConfigureAwait(false);
                if (request.Buffer.Length >= PacketLength) await socket.SendAsync(Reply(request.Buffer), request.RemoteEndPoint).ConfigureAwait(false);
            }
        }
        catch (Exception fault) when (fault is ObjectDisposedException or SocketException)
        {
            // The server was closed.
        }
    }

    private byte[] Reply(byte[] request)
    {
        byte[] reply = new byte[PacketLength];
        reply[0] = Version3 | Server;
        reply[1] = Primary;
        request.AsSpan(TransmitTime, 8).CopyTo(reply.AsSpan(OriginateTime));
        Write(reply.AsSpan(ReceiveTime), utcNow());
        Write(reply.AsSpan(TransmitTime), utcNow());
        return reply;
    }

    private static void Write(Span<byte> target, DateTime time)
    {
        long ticks = (time - epoch).Ticks;
        BinaryPrimitives.WriteUInt32BigEndian(target, (uint)(ticks / TimeSpan.TicksPerSecond));
        BinaryPrimitives.WriteUInt32BigEndian(target[4..], (uint)((ticks % TimeSpan.TicksPerSecond << 32) / TimeSpan.TicksPerSecond));
    }
}
