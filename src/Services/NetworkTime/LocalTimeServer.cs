/*
 * Serves the time over UDP in the packets of the Network Time Protocol. The constructor binds the
 * socket and starts Answer, a loop that takes one request at a time, asks tellTime and sends a
 * Reply to the sender. It runs until Dispose closes the socket, which ends the pending receive
 * with an exception.
 */
using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;

namespace Services.NetworkTime;

/// <summary>Answers time requests on a free port of the loopback address.</summary>
public sealed class LocalTimeServer : IDisposable
{
    private const int PacketLength = 48;
    private const int OriginateTime = 24, ReceiveTime = 32, TransmitTime = 40;
    /// <summary>
    /// The version sits three bits up, above the mode: 24 | 4 makes a first byte of 28.
    /// </summary>
    private const byte Version3 = 3 << 3, Server = 4, Primary = 1;

    private static readonly DateTime epoch = new(1900, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    private readonly UdpClient socket;
    private readonly Func<Task<DateTime?>> tellTime;

    public LocalTimeServer(Func<DateTime> utcNow) : this(() => Task.FromResult<DateTime?>(utcNow())) { }

    /// <param name="tellTime">Gives the time to tell, or nothing if the server does not know it.</param>
    public LocalTimeServer(Func<Task<DateTime?>> tellTime)
    {
        this.tellTime = tellTime;
        // Port 0 lets the system pick a free port, which Port then tells.
        socket = new(new IPEndPoint(IPAddress.Loopback, 0));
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
                // Reply copies bytes 40 to 47 of the request, so a shorter packet would throw
                // there.
                if (request.Buffer.Length < PacketLength) continue;
                DateTime? time = await tellTime().ConfigureAwait(false);
                await socket.SendAsync(Reply(request.Buffer, time), request.RemoteEndPoint).ConfigureAwait(false);
            }
        }
        catch (Exception fault) when (fault is ObjectDisposedException or SocketException)
        {
            // The server was closed.
        }
    }

    private static byte[] Reply(byte[] request, DateTime? time)
    {
        byte[] reply = new byte[PacketLength];
        reply[0] = Version3 | Server;
        reply[1] = Primary;
        // The client's own sending time goes back to it, so that it can match the reply to its
        // request.
        request.AsSpan(TransmitTime, 8).CopyTo(reply.AsSpan(OriginateTime));
        // Without a time, the receive and transmit fields stay zero.
        if (time == null) return reply;
        Write(reply.AsSpan(ReceiveTime), time.Value);
        Write(reply.AsSpan(TransmitTime), time.Value);
        return reply;
    }

    /// <summary>
    /// Writes whole seconds since 1900, then the rest in units of 1/2^32 second. Half a second is
    /// 5,000,000 ticks, which gives 2^31. The rest is below 10,000,000 ticks, so shifting it by 32
    /// bits still fits a long.
    /// </summary>
    private static void Write(Span<byte> target, DateTime time)
    {
        long ticks = (time - epoch).Ticks;
        BinaryPrimitives.WriteUInt32BigEndian(target, (uint)(ticks / TimeSpan.TicksPerSecond));
        BinaryPrimitives.WriteUInt32BigEndian(target[4..], (uint)((ticks % TimeSpan.TicksPerSecond << 32) / TimeSpan.TicksPerSecond));
    }
}
