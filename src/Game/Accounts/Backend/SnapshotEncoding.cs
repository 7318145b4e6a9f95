/*
 * Packs snapshots for the backend and unpacks what it returns. On the way out, CreatePackage joins
 * the already encoded body with metadata made of digest and summaries. On the way back,
 * ReadIndexInfo checks an entry by itself, while ReadPackage also reads the body and accepts it
 * only if its hash equals the entry's digest. Malformed content becomes null in these readers,
 * whereas Decode throws.
 */
using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;
using Game.Core;

namespace Game.Accounts.Backend;

/// <summary>How snapshots travel: as JSON, compressed, in Base64. Of what comes back, only the named participants' shares are kept.</summary>
[StartHooks]
public static class SnapshotEncoding
{
    /// <summary>In bytes. A finished game's progress takes a hundredth of it.</summary>
    private const int LargestSnapshot = 4 << 20;

    public static string Encode(object value)
    {
        using MemoryStream compressed = new();
        // The gzip stream has to be closed before the bytes are taken, because closing writes the
        // last block and the trailer. ToArray still works on the memory stream closed along with
        // it.
        using (GZipStream gzip = new(compressed, CompressionLevel.Optimal)) gzip.Write(Encoding.UTF8.GetBytes(JsonValues.Write(value)));
        return Convert.ToBase64String(compressed.ToArray());
    }

    /// <summary>Throws for a text that is no Base64, not compressed, or too long.</summary>
    public static object Decode(string encoded)
    {
        using GZipStream gzip = new(new MemoryStream(Convert.FromBase64String(encoded)), CompressionMode.Decompress);
        // The limit counts unpacked bytes, 4 << 20 = 4194304, so a short text can't swell without
        // bound. Unpacked text that is no JSON gives null, not an exception.
        return JsonValues.Read(Encoding.UTF8.GetString(gzip.ReadAtMost(LargestSnapshot)));
    }

    /// <summary>
    /// Callers hash the Base64 text, not the JSON inside it, so a body can be checked before it is
    /// unpacked.
    /// </summary>
    internal static string GetMd5Hash(string text) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(text)));

    internal static string EncodeMetadata(DataInfo snapshot) =>
        Encode(new Dictionary<string, object> { ["digest"] = snapshot.Digest, ["summary"] = snapshot.SummarizedState });

    /// <summary>
    /// The body goes out exactly as it was hashed. WriteObject leaves out a null EncodedData, and
    /// the package then holds metadata alone.
    /// </summary>
    internal static string CreatePackage(SavedData snapshot) => JsonValues.WriteObject(("data", snapshot.EncodedData), ("metadata", EncodeMetadata(snapshot)));

    /// <summary>The backend's entry for a snapshot, or null if anything is wrong with it.</summary>
    internal static DataInfo ReadIndexInfo(object entry, string[] participantIds)
    {
        if (entry is not Dictionary<string, object> index || index.GetString("m") is not { } metadata) return null;
        // JsonValues gives a long only when an int is too small: 1700000000000 passes, 1700000000
        // arrives as an int and is refused.
        if (index.GetValueOrDefault("t") is not long timestamp) return null;
        try
        {
            (string digest, var summaries) = DecodeMetadata(metadata, participantIds);
            return new() { DeviceID = index.GetString("d"), Digest = digest, Timestamp = timestamp, SummarizedState = summaries };
        }
        catch (Exception error) when (error is FormatException or InvalidDataException)
        {
            return null;
        }
    }

    /// <summary>A stored snapshot with its entry, or null without a sound one. Data that cannot be read, or that the entry does not speak of, is left out.</summary>
    internal static SavedData ReadPackage(string text, string[] participantIds) =>
        JsonValues.Read(text) is Dictionary<string, object> package && ReadIndexInfo(package.GetValueOrDefault("index"), participantIds) is { } index
            ? SavedData.From(index, ReadGameState(package.GetString("data"), index.Digest, participantIds), index.Timestamp)
            : null;

    /// <summary>
    /// Sends a throwaway text through hashing, JSON, compression and Base64 in both directions, and
    /// drops the result.
    /// </summary>
    [WarmUp]
    private static void WarmUp() => Decode(Encode(GetMd5Hash("")));

    private static (string Digest, Dictionary<string, Dictionary<string, object>> Summaries) DecodeMetadata(string encoded, string[] participantIds)
    {
        // Wrong shapes throw FormatException, the type a bad Base64 text also raises, so one catch
        // in ReadIndexInfo covers both.
        if (Decode(encoded) is not Dictionary<string, object> metadata) throw new FormatException("Metadata is not a dictionary!");
        if (metadata.GetValueOrDefault("summary") is not Dictionary<string, object> summary) throw new FormatException("Failed to read summary from metadata.");
        if (FindMalformed(summary, participantIds) is { } id) throw new FormatException($"Failed to read '{id}' summary from metadata.");
        return (metadata.GetString("digest"), SharesOf(summary, participantIds));
    }

    private static GameState ReadGameState(string encoded, string digest, string[] participantIds)
    {
        // Compared before decoding, so a body that doesn't belong to the entry is never unpacked.
        // An entry without a digest matches no body.
        if (encoded == null || GetMd5Hash(encoded) != digest) return null;
        try
        {
            return Decode(encoded) is Dictionary<string, object> elements && FindMalformed(elements, participantIds) == null
                ? new() { GameElements = SharesOf(elements, participantIds) }
                : null;
        }
        catch (Exception error) when (error is FormatException or InvalidDataException)
        {
            return null;
        }
    }

    /// <summary>
    /// Gives the first id whose share is present but no map, null included, or null if there is
    /// none. A missing share is fine: the participant may be newer than the snapshot.
    /// </summary>
    private static string FindMalformed(Dictionary<string, object> shares, string[] participantIds) =>
        Array.Find(participantIds, id => shares.TryGetValue(id, out object share) && share is not Dictionary<string, object>);

    /// <summary>
    /// Call it only after FindMalformed returned null, since the cast relies on that check. Shares
    /// of ids not asked for are dropped.
    /// </summary>
    private static Dictionary<string, Dictionary<string, object>> SharesOf(Dictionary<string, object> shares, string[] participantIds) =>
        participantIds.Where(shares.ContainsKey).ToDictionary(static id => id, id => (Dictionary<string, object>)shares[id]);
}
