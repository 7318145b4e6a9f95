/*
 * Checks how one sync decides between upload, restore, question and failure, with a purse of coins
 * as the data and a scripted backend. The constructor logs in and uploads 5 coins, and agreed
 * keeps the digest of that upload: a stored entry with this digest means that the cloud has not
 * changed since. A sync asks for the index first, reads the whole entry if it differs, and writes
 * with a checked PUT, or with a POST where the stored entry may be replaced. The order of the
 * scripted replies therefore spells out the expected requests.
 */
using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;
using Game.Accounts.Backend;
using Game.Persistence;
using Xunit;

namespace Game.Tests.Accounts;

/// <summary>What a sync sends and decides, also when the backend fails, lies or is slow.</summary>
public sealed class CloudSyncTests : ScriptedBackend
{
    /// <summary>
    /// A checked write can be refused with 409 and what is stored at the moment; the forced one
    /// follows once that has been judged.
    /// </summary>
    private const string Index = "GET /v1.0/store?index=true", Read = "GET /v1.0/store", Checked = "PUT /v1.0/store", Forced = "POST /v1.0/store";

    private readonly string agreed;
    /// <summary>
    /// Counted by the Sync helper alone; questions put through Answer do not appear here.
    /// </summary>
    private int questions, coinsShown;

    /// <summary>Each test begins after a first upload.</summary>
    public CloudSyncTests()
    {
        LogIn();
        // The 404 says that nothing is stored yet, so the upload follows without a question.
        Assert.Equal(SyncResult.BackupSuccess, Sync((404, ""), (200, Stored(5))));
        agreed = DigestSent();
    }

    [Fact]
    public void TheSnapshotTravelsAndIsKeptInItsExactForm()
    {
        JsonObject package = JsonNode.Parse(Sent[1].Body).AsObject();
        // The digest is taken over the packed text as it is sent, not over the JSON inside it.
        string data = (string)package["data"], digest = Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(data)));
        Assert.Equal([Index, Checked], Requests);
        Assert.Equal(["data", "metadata"], package.Select(static member => member.Key));
        Assert.Equal("""{"purse":{"coins":5,"name":"ñ\""}}""", Unpack(data));
        Assert.Equal($$$$"""{"digest":"{{{{digest}}}}","summary":{"purse":{"__vL_data_v__":3,"coins":5}}}""", Unpack((string)package["metadata"]));

        // The saved value is an array, so the place of each element carries its meaning and has to
        // stay as it is.
        Assert.Equal(
            $$$"""["{{{Game.Core.DeviceInfo.UniqueId}}}","{{{digest}}}",{{{Stamp}}},"""
                + """{"purse":{"coins":5,"__vL_data_v__":3}},[{"purse":{"name":"ñ\"","coins":5}}],null]""",
            MessagePack.MessagePackSerializer.ConvertToJson(StoredValue.Write(PersistenceService.Get<SavedData>("game-state", "vaultra"))));
    }

    [Fact]
    public void TheSideThatAloneHasChangedWins()
    {
        Assert.Equal(SyncResult.AlreadyInSync, Sync((200, Stored(5, agreed))));
        // The index names another digest, but the full entry still holds the 5 coins of the
        // device, so nothing is restored.
        Assert.Equal(SyncResult.AlreadyInSync, Sync((200, Stored(9)), (200, Stored(5)))); // an index that lags behind must not restore for ever

        Purse.Coins = 6; // and the entry was last written by another device
        // The 409 shows that the stored entry is still the agreed one, so overwriting it loses
        // nothing and needs no question.
        Assert.Equal(SyncResult.BackupSuccess, Sync((200, Stored(5, agreed)), (409, Stored(5, agreed)), (200, "")));
        Assert.Equal([Index, Checked, Forced], Requests);

        // The device has been unchanged since its upload of 6, so the cloud's 9 are taken without
        // asking.
        Assert.Equal(SyncResult.RestoreSuccess, Sync((200, Stored(9)), (200, Stored(9))));
        Assert.Equal((9, 7, 0), (Purse.Coins, Purse.RestoredVersion, questions));
    }

    [Theory]
    [InlineData(ResolveConflictResult.Cancel, SyncResult.Canceled, 6)]
    [InlineData(ResolveConflictResult.KeepLocal, SyncResult.BackupSuccess, 6)]
    [InlineData(ResolveConflictResult.KeepRemote, SyncResult.RestoreSuccess, 9)]
    public void AnotherDeviceThatWritesInBetweenIsNotOverwrittenUnasked(ResolveConflictResult choice, SyncResult result, int coins)
    {
        Purse.Coins = 6;
        Reply((200, Stored(5, agreed)), (409, Stored(9)), (200, Stored(9)));
        // Before overwriting, the client looks at the cloud again, which takes one more reply than
        // the other choices.
        if (choice == ResolveConflictResult.KeepLocal) Reply((200, Stored(9)), (200, ""));
        Assert.Equal((result, coins), (Answer(choice), Purse.Coins));
        Assert.Equal(choice == ResolveConflictResult.KeepLocal ? Forced : Read, Requests[^1]);
    }

    [Fact]
    public void WhatAnotherDeviceStoresWhileThePlayerChoosesIsNotOverwrittenUnseen()
    {
        Purse.Coins = 6;
        // The first two replies lead to the question about 9 coins. The look after the answer
        // finds 12, so that answer no longer holds and a second question follows, whose answer
        // restores the 12.
        Reply((200, Stored(9)), (200, Stored(9)), (200, Stored(12)));
        Assert.Equal((SyncResult.RestoreSuccess, 12), (Answer(ResolveConflictResult.KeepLocal, ResolveConflictResult.KeepRemote), Purse.Coins));
    }

    [Theory]
    [InlineData("\"data\"", "\"other\"")]
    [InlineData("\"data\":\"H4", "\"data\":\"H5")]
    public void DataThatCannotBeReadIsNotTakenButCanBeReplaced(string sound, string spoilt)
    {
        (int, string) stored = (200, Stored(9).Replace(sound, spoilt));
        // One reply serves the index and one the full read. Choosing the cloud then fails and
        // leaves the 5 coins alone.
        Reply(stored, stored);
        Assert.Equal((SyncResult.Faulted, 5), (Answer(ResolveConflictResult.KeepRemote), Purse.Coins));
        Reply(stored, stored, stored, (200, ""));
        Assert.Equal(SyncResult.BackupSuccess, Answer(ResolveConflictResult.KeepLocal));
    }

    [Theory]
    [InlineData(5)]
    [InlineData(4)]
    public void WhatIsEarnedWhileASlowBackendAnswersCountsInTheQuestion(int coinsBefore)
    {
        // With 5 the device starts out unchanged and the cloud would be followed; with 4 it has
        // changed already. In both cases the comparison must use the 6 coins that arrive during
        // the request.
        Purse.Coins = coinsBefore;
        Meanwhile = () => Purse.Coins = 6;
        Assert.Equal((SyncResult.Canceled, 6, 6), (Sync((200, Stored(9)), (200, Stored(9))), Purse.Coins, coinsShown));
    }

    [Fact]
    public void ACloudThatHasGoneBackInTimeOrLostTheDataIsNotFollowedUnasked()
    {
        Sync((200, Stored(5, agreed)));
        string earlier = Stored(2, stamp: Stamp - 1);
        JsonNode emptied = JsonNode.Parse(Stored(9));
        string nothing = SnapshotEncoding.Encode(new Dictionary<string, object>());
        emptied["data"] = nothing;
        // The digest fits the empty data, so the entry is consistent in itself and its emptiness
        // is the sole ground for asking.
        emptied["index"]["m"] = SnapshotEncoding.Encode(
            new Dictionary<string, object> { ["digest"] = SnapshotEncoding.GetMd5Hash(nothing), ["summary"] = new Dictionary<string, object>() });
        foreach (string reply in new[] { earlier, emptied.ToJsonString() }) Sync((200, reply), (200, reply));
        Assert.Equal((5, 2), (Purse.Coins, questions));
    }

    [Fact]
    public void AWriteWhoseReplyWasLostIsNoConflict()
    {
        Purse.Coins = 6;
        // Status 0 cuts the connection after the upload was sent, so the client cannot know
        // whether it arrived.
        Assert.Equal(SyncResult.Faulted, Sync((200, Stored(5, agreed)), (0, "")));
        string arrived = DigestSent();
        Purse.Coins = 7;
        // The cloud shows the digest of that attempt, so the client must have remembered it
        // without a confirmation. It counts as the device's own, and the 7 coins go up unasked.
        Assert.Equal((SyncResult.BackupSuccess, 0), (Sync((200, Stored(6, arrived)), (200, "")), questions));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void DataThatIsNotWhatWasSyncedNeverReplacesTheCloudsUnasked(bool isFileLost)
    {
        // By digest, the cloud is unchanged and only the device differs, which would normally mean
        // an upload. After a lost file or another user's login, the 0 coins must not go up like
        // that.
        if (isFileLost) Purse.LoseFile();
        else LogIn("bob");
        Purse.Coins = 0;
        LogIn("ann");
        Assert.Equal((SyncResult.Canceled, 1), (Sync((200, Stored(5, agreed)), (200, Stored(5, agreed))), questions));
    }

    [Fact]
    public void ABackendThatLiesChangesNothing()
    {
        Assert.Equal(SyncResult.Faulted, Sync((200, Stored(9, stamp: 12345))));
        Assert.Equal(SyncResult.Faulted, Sync((404, ""), (404, "")));
        // An amount that is no number surfaces as an exception to the caller, not as a result.
        Assert.Throws<InvalidCastException>(() => Sync((200, Stored("many")), (200, Stored("many"))));
        Assert.Equal(5, Purse.Coins);

        Purse.Coins = 6;
        Assert.Equal(SyncResult.Faulted, Sync((200, Stored(5, agreed)), (409, "")));
        // A forced write that is refused as well ends the sync, so the client does not go round in
        // circles.
        Assert.Equal(SyncResult.Faulted, Sync((200, Stored(5, agreed)), (409, Stored(5, agreed)), (409, Stored(5, agreed))));
        Assert.Equal((SyncResult.BackupSuccess, 0), (Sync((200, Stored(5, agreed)), (200, "")), questions));
    }

    /// <summary>
    /// The tuple is evaluated from left to right, so HasSession is read after the sync.
    /// </summary>
    [Fact]
    public void ASessionThatTheBackendHasForgottenIsGivenUp() => Assert.Equal((SyncResult.Faulted, false), (Sync((401, "")), VaultraService.HasSession));

    [Fact]
    public void ASessionIsRenewedInItsLastMinute()
    {
        // With 90 seconds left of 3600 the session still serves. After 60 more, 30 are left, and
        // it is renewed before the index is asked for.
        Run.Host.Advance(3600 - 90);
        Sync((200, Stored(5, agreed)));
        Run.Host.Advance(60);
        Assert.Equal(SyncResult.AlreadyInSync, Sync((200, Session()), (200, Stored(5, agreed))));
        Assert.Equal(["POST /v1.0/session", Index], Requests);
    }

    [Fact]
    public void AnAnswerThatTookLongerThanTheSessionIsCarriedOut()
    {
        Purse.Coins = 6;
        Reply((200, Stored(9)), (200, Stored(9)), (200, Session()), (200, Stored(9)), (200, ""));
        SyncResult result = Await(VaultraService.SyncAsync((_, _, answer) =>
        {
            // Outlasts the session while the question is open, so a new login must come before the
            // second look at the cloud and the write.
            Run.Host.Advance(3700);
            answer(ResolveConflictResult.KeepLocal);
        })).Result;
        Assert.Equal((SyncResult.BackupSuccess, "POST /v1.0/session"), (result, Requests[2]));
    }

    private static string Unpack(string encoded) =>
        new StreamReader(new GZipStream(new MemoryStream(Convert.FromBase64String(encoded)), CompressionMode.Decompress)).ReadToEnd();

    /// <summary>
    /// Works only if the last request was an upload, since the metadata is read from its body.
    /// </summary>
    private string DigestSent() => (string)JsonNode.Parse(Unpack((string)JsonNode.Parse(Sent[^1].Body)["metadata"]))["digest"];

    /// <summary>Syncs, with an answer to each question in turn.</summary>
    private SyncResult Answer(params ResolveConflictResult[] choices)
    {
        Queue<ResolveConflictResult> left = new(choices);
        // The answer comes from another thread, as a player's may come long after the callback has
        // returned. A question beyond the given choices gets no answer.
        return Await(VaultraService.SyncAsync((_, _, answer) => Task.Run(() => answer(left.Dequeue())))).Result;
    }

    /// <summary>A question is counted, and left open.</summary>
    private SyncResult Sync(params (int, string)[] replies)
    {
        Reply(replies);
        return Await(VaultraService.SyncAsync((local, _, answer) =>
        {
            questions++;
            // Read from the summary handed to the question, not from the purse, so it proves what
            // the player would have seen.
            coinsShown = (int)local.GetSummary(Purse.VaultraID)["coins"];
            answer(ResolveConflictResult.Cancel);
        })).Result;
    }
}
