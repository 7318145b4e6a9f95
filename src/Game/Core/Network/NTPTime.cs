using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;

namespace Game.Core.Network;

/// <summary>Asks a time server for the time.</summary>
public static class NTPTime
{
    private const int PacketLength = 48;
    private const byte ClientRequestVersion3 = 0x1B;
    private const int TransmitTime = 40;

    private static readonly DateTime epoch = new(1900, 1, 1, 0, 0, 0, DateTimeKind.Utc);
    private static readonly PerRun<IPAddress[]> cachedAddresses = new(static () => []);

    /// <summary>The server's UTC time, or nothing if none can be had. The limit holds for each single wait.</summary>
    public static Task<DateTime?> GetDateTime(TimeSpan timeout)
    {
        NetworkSettings settings = NetworkSettings.Instance;
        if (settings == null) return Task.FromResult<DateTime?>(null);
        return Task.Run(() => Ask(settings, timeout));
    }

    private static async Task<DateTime?> Ask(NetworkSettings settings, TimeSpan timeout)
    {
        (string host, int port) = settings.TimeServer;
        if (host == "") return null;
        foreach (IPAddress address in await Resolve(host, timeout))
        {
            try
            {
                if (await Ask(new IPEndPoint(address, port), timeout) is { } time) return time;
            }
            catch (Exception fault) when (fault is SocketException or OperationCanceledException)
            {
                // The next address may answer.
            }
        }
        return null;
    }

    /// <summary>The host's addresses; those of the last success if they cannot be had now.</summary>
    private static async Task<IPAddress[]> Resolve(string host, TimeSpan timeout)
    {
        try
        {
            using CancellationTokenSource limit = new(timeout);
            IPAddress[] addresses = await Dns.GetHostAddressesAsync(host, limit.Token).WaitAsync(timeout);
            return cachedAddresses.Value = addresses;
        }
        catch (Exception fault) when (fault is SocketException or OperationCanceledException or TimeoutException or ArgumentException)
        {
            return cachedAddresses.Value;
        }
    }

    private static async Task<DateTime?> Ask(IPEndPoint server, TimeSpan timeout)
    {
        using CancellationTokenSource limit = new(timeout);
        using UdpClient client = new(server.AddressFamily);
        client.Connect(server);
        byte[] request = new byte[PacketLength];
        request[0] = ClientRequestVersion3;
        await client.SendAsync(request, limit.Token);
        UdpReceiveResult reply = await client.ReceiveAsync(limit.Token);
        return ReadTime(reply.Buffer);
    }

    /// <summary>The time at which the server sent its reply; nothing if the reply is cut or the server does not know.</summary>
    internal static DateTime? ReadTime(ReadOnlySpan<byte> reply)
    {
        if (reply.Length < PacketLength) return null;
        long seconds = BinaryPrimitives.ReadUInt32BigEndian(reply[TransmitTime..]);
        long fraction = BinaryPrimitives.ReadUInt32BigEndian(reply[(TransmitTime + 4)..]);
        if (seconds == 0) return null;
        if (seconds < 1L << 31) seconds += 1L << 32; // the count starts again in February 2036
        return epoch.AddMilliseconds(seconds * 1000 + (fraction * 1000 >> 32));
    }
}
