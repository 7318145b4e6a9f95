/*
 * Exercises Tallyon with no game around it: the test supplies the global parameters, answers the
 * HTTP requests itself and moves the clock by running frames. The constructor routes the
 * collector's host to a handler that records each upload and then asks the answer field for a
 * reply. Tests queue events, call Send or run frames, and compare the recorded bodies, the queue
 * file or the logger's messages. The last tests check how values and device descriptions are
 * written, without any upload.
 */
using System.Collections.Concurrent;
using System.Globalization;
using System.Net;
using System.Numerics;
using System.Text.Json.Nodes;
using Engine.Running;
using Engine.Tests;
using Game.Analytics.Client;
using Game.Analytics.Events;
using Game.Core;
using Game.Core.Network;
using Xunit;

namespace Game.Tests.Analytics;

/// <summary>The client alone, before a collector that the test plays.</summary>
public sealed class UploadTests : IDisposable, Tallyon.IGlobalParameters
{
    /// <summary>Milliseconds from the year 1 to the start of a test's run.</summary>
    private const long T = 64039453200000;

    private readonly TestRun run = new(("assets/logger.json", """{ "type": "TallyonLogger", "name": "TallyonLogger", "LogInfo": true }"""));
    /// <summary>
    /// Concurrent because uploads and their log messages may come from other threads than the
    /// test's.
    /// </summary>
    private readonly ConcurrentQueue<(HttpRequestMessage Request, string Body)> uploads = [];
    private readonly ConcurrentQueue<string> infos = [], complaints = [];
    /// <summary>
    /// Asked anew for each request, so a test can replace it before sending; it may also throw, or
    /// return a task that never ends.
    /// </summary>
    private Func<Task<HttpResponseMessage>> answer = static () => Reply("{}");
    /// <summary>
    /// Read through Serialize when an event is queued, so changing it separates later events from
    /// those already waiting.
    /// </summary>
    private string session = "s1";

    public UploadTests()
    {
        TallyonLogger.Instance.OnLogInfoReceived += infos.Enqueue;
        TallyonLogger.Instance.OnLogWarningReceived += complaints.Enqueue;
        TallyonLogger.Instance.OnLogErrorReceived += complaints.Enqueue;
        SharedHttp.AnswerFor("collector.invalid", async (request, cancel) =>
        {
            // Recorded before the answer is sought, so an upload that fails or gets no reply is
            // listed as well.
            uploads.Enqueue((request, await request.Content.ReadAsStringAsync(cancel).ConfigureAwait(false)));
            return await answer().ConfigureAwait(false);
        });
        Client.GlobalParameters = this;
        // The placeholder in the address is replaced by the key, which gives the host
        // game-1.collector.invalid.
        Client.Init("game-1", "secret", "https://[ApiKey].collector.invalid");
    }

    private static Tallyon Client => Tallyon.Instance;
    private static string QueuePath => Path.Combine(Application.DataFolder, "Tallyon.data");

    public string Serialize() => $$"""{"session_id":"{{session}}","user_id":null}""";

    [Fact]
    public void AnUploadIsExactToTheByte()
    {
        Client.Queue("ftue", """{"step":"b"}""");
        // The first event is made at T, the other two 1.5 seconds later, and all leave at T + 3500
        // ms, which gives the ages 3500 and 2000.
        run.Frame(1.5);
        // An object without members must not leave a comma behind event_age.
        Client.Queue("box", "{ }");
        // The members are carried over as text, so the blank inside the brace survives in the
        // expected body, and the é is not escaped.
        Client.Queue("ftue", """ { "step":"é"}""");
        run.Frame(2);
        Send();

        (HttpRequestMessage request, string body) = Assert.Single(uploads);
        Assert.Equal("""
            {"global_parameters":{"timestamp":64039453203500,"session_id":"s1","user_id":null},
            "events":{"box":[{"timestamp":64039453201500,"event_age":2000}],
            "ftue":[{"timestamp":64039453200000,"event_age":3500,"step":"b"},{"timestamp":64039453201500,"event_age":2000, "step":"é"}]}}
            """.ReplaceLineEndings(""), body);
        Assert.Equal("POST https://game-1.collector.invalid/ text/plain; charset=utf-8",
            $"{request.Method} {request.RequestUri} {request.Content.Headers.ContentType}");
        Assert.Equal("Accept: application/json\napikey: game-1\nchecksum: ReXum5k8Qw/CshqhQY3b2kLRnHU=\n", request.Headers.ToString().ReplaceLineEndings("\n"));
        Assert.Contains("Posting event ftue to the queue", infos);
        // The log names an event's type but must not show its members.
        Assert.DoesNotContain(infos, static line => line.Contains("step"));
    }

    [Fact]
    public async Task NothingGoesToAnotherMachineInTheClear()
    {
        Collector collector = new("http://collector.invalid", "secret", TallyonLogger.Instance);
        Package package = new([new(Serialize(), "ftue", "{}", "game-1", 0)]);
        // The plain http address is refused with an exception before a request is made, as the
        // empty list of uploads confirms.
        await Assert.ThrowsAsync<UriFormatException>(() => collector.Upload(package, TestContext.Current.CancellationToken));
        Assert.Empty(uploads);
    }

    [Fact]
    public void APackageHoldsTwentyEventsAtMostAndOnlyOneSession()
    {
        for (int i = 0; i < 32; i++)
        {
            // Seven events belong to s1 and 25 to s2. The first package ends at the change of
            // session, and the 25 are split at the limit into 20 and 5.
            if (i == 7) session = "s2";
            Client.Queue("ftue", "{}");
        }
        while (Send()) { }
        Assert.Equal([7, 20, 5], uploads.Select(static upload => JsonNode.Parse(upload.Body)["events"]["ftue"].AsArray().Count));
    }

    [Theory]
    [InlineData(0, "", true)]
    [InlineData(200, "", true)]
    [InlineData(200, "[]", true)]
    [InlineData(503, "{}", true)]
    [InlineData(401, "{}", false)]
    public void WhatDidNotArriveIsTheNextToGo(int status, string reply, bool isSentAgain)
    {
        // Status 0 stands for a request that gets no response at all. A 200 counts as arrival only
        // if the reply is a JSON object; a 401 gives the event up, whereas a 503 keeps it.
        answer = () => status == 0 ? throw new HttpRequestException() : Reply(reply, status);
        Client.Queue("ftue", "{}");
        Send();
        // Another session keeps the second event out of the first one's package, so the last
        // upload holds either the repeated ftue or the newer event, not both.
        session = "s2";
        Client.Queue("session", "{}");
        run.Frame(5);
        Send();
        // The repeated event keeps its original timestamp, while its age has grown to the five
        // seconds that passed.
        Assert.Equal(isSentAgain, uploads.Last().Body.Contains($$"""{"ftue":[{"timestamp":{{T}},"event_age":5000}]}"""));
    }

    [Fact]
    public void InitGoesAtOnceAndItsReplyIsPublishedInTheNextFrame()
    {
        // Just the first entry has a type that is text; the other three must be skipped without
        // spoiling it.
        answer = static () => Reply("""{"content":[{"type":"gift","size":2},{"name":"no type"},{"type":1},7]}""");
        Tallyon.ServerRespose told = null;
        // Off the main thread this stores null, so a reply published there would let the wait
        // below run out.
        EventDispatcher.GlobalInstance.AddSubscriber("tallyon_server_respose",
            (_, arguments) => told = MainThread.IsCurrent ? (Tallyon.ServerRespose)arguments[0] : null);
        Client.Queue("ftue", "{}");
        // No Send follows: init starts its own upload. The ftue queued before it stays behind, as
        // the reply is attributed to init alone.
        Client.Queue("init", "{}");

        PlayUntil(() => told != null);
        Assert.Equal(["init"], told.ClientEventsThatOriginatedEvent);
        Assert.Equal(2, Assert.Single(told.ServerEvents)["size"]);
    }

    [Fact]
    public void EventsWaitInAFileAndComeBackBehindNewerOnes()
    {
        Client.Start();
        Client.Queue("ftue", """{"step":"a"}""");
        // Stopping moves what waits into the file, so the following Send finds nothing. The file
        // counts in ticks, 10,000 to a millisecond, hence the four zeros after T.
        Client.Stop();
        Assert.False(Send());
        Assert.Equal($$"""
            [{"globalParametersJson":"{\"session_id\":\"s1\",\"user_id\":null}","type":"ftue","json":"{\"step\":\"a\"}",
            "apiKey":"game-1","timeCreated":{{T}}0000}]
            """.ReplaceLineEndings(""), File.ReadAllText(QueuePath));

        // Queued while the client is stopped, so it is already waiting when Start reads "a" from
        // the file and puts it behind.
        Client.Queue("ftue", """{"step":"b"}""");
        Client.Start();
        Client.Queue("ftue", """{"step":"c"}""");
        Send();
        Assert.Equal("b a c", string.Join(' ', JsonNode.Parse(uploads.Single().Body)["events"]["ftue"].AsArray().Select(static sent => sent["step"])));
    }

    [Fact]
    public void AFileIsReadAsFarAsItMakesSenseAndCannotRedirectEvents()
    {
        // In the address pattern the first key would make evil.example the host, so that entry is
        // refused with a complaint. The older key is a plain name and is used. The 7 is no event:
        // it brings the second complaint and ends the reading, so the last entry is not sent.
        FileSystem.WriteWhole(QueuePath, $"[{Stored("evil.example/x?")},{Stored("older-key")},7,{Stored("game-1")}]");
        Client.Start();
        while (Send()) { }
        Assert.Equal("older-key.collector.invalid", Assert.Single(uploads).Request.RequestUri.Host);
        Assert.Equal(2, complaints.Count);

        static string Stored(string key) => $$"""{"globalParametersJson":"{\"a\":1}","type":"ftue","json":"{}","apiKey":"{{key}}","timeCreated":0}""";
    }

    [Fact]
    public void AGameThatEndsWaitsForNoReplyAndLosesNothing()
    {
        // A reply that never comes: stopping and closing must not wait for it.
        answer = static () => new TaskCompletionSource<HttpResponseMessage>().Task;
        string path = QueuePath;
        Client.Start();
        Client.Queue("init", "{}");
        Client.Queue("ftue", "{}");
        Client.Stop();
        // Arrives after Stop has written the file, so closing the run has to save once more. The
        // unanswered init must be in the file too, since nobody confirmed it.
        Client.Queue("session", "{}");
        run.Close();
        Assert.Equal(["ftue", "init", "session"], JsonNode.Parse(File.ReadAllText(path)).AsArray().Select(static stored => (string)stored["type"]).Order());
    }

    [Fact]
    public void AnEventIsSentWithWhatItHas()
    {
        string tooLong = new('x', 51);
        // One member is set twice, one is too long, one is null, one is empty and three required
        // ones are missing. Each fault is logged, but the event still goes out, with its members
        // in catalogue order and not in the order set here.
        new TallyonEvent("star_road_progress")
        {
            ["product_unlocked"] = "",
            ["star_wallet"] = 3,
            ["product_unlocked"] = tooLong,
            ["context"] = null,
            ["match_id"] = ""
        }.Queue();
        Send();
        Assert.EndsWith($$$""":0,"context":null,"match_id":"","product_unlocked":"{{{tooLong}}}","star_wallet":3}]}}""", uploads.Single().Body);
        Assert.Equal(
        [
            "Field 'ProductUnlocked' was already set, overwriting", "Field 'FlowType' is required but wasn't set",
            "Field 'ProductUnlocked' is too big, maximum size is 50", "Field 'StarsCollected' is required but wasn't set",
            "Field 'UserMaxLevel' is required but wasn't set",
        ], complaints);

        // Queue reports a refusal by returning false, both for text that is no JSON object and
        // when there are no global parameters to attach.
        Assert.False(Client.Queue("ftue", "abc"));
        Client.GlobalParameters = null;
        Assert.False(Client.Queue("ftue", "{}"));
    }

    [Fact]
    public void ADeviceWithoutAnAdvertisingIdSaysSoInItsPlace()
    {
        new TallyonEvent("client_init").Queue();
        PlayUntil(() => !uploads.IsEmpty);
        // The text sent as the id is the very message that was logged, so the collector can read
        // why there is none.
        Assert.Contains($"\"device_display_height\":720,\"device_display_width\":1280,\"device_id\":\"{complaints.Single()}\",\"device_language\":\"en\"",
            uploads.Single().Body);
    }

    [Theory]
    [InlineData("\"\t\\/<é😀\u007f\0", """ "\"\t\\/<\u00e9\ud83d\ude00\u007f\u0000" """)]
    [InlineData(1920.0, "1920")]
    [InlineData(0.99, "0.99")]
    [InlineData(0.1 + 0.7, "0.79999999999999993")]
    [InlineData(-5L, "-5")]
    [InlineData(new[] { "a", "" }, """["a",""]""")]
    public void ValuesAreWrittenTheSameInEveryLanguage(object value, string json)
    {
        // With this culture 0.99 would read "0,99" and -5 would get another minus sign, so the
        // output is right only if the writer ignores the current culture.
        CultureInfo usual = CultureInfo.CurrentCulture, odd = new("") { NumberFormat = { NumberDecimalSeparator = ",", NegativeSign = "−" } };
        CultureInfo.CurrentCulture = odd;
        string written = TallyonJson.Write(value);
        CultureInfo.CurrentCulture = usual;
        Assert.Equal(json.Trim(), written);
    }

    [Fact]
    public void DevicesAreDescribedInTheCollectorsWords()
    {
        // -210 minutes are three and a half hours behind and 345 are five and three quarters
        // ahead; zero takes the plus sign.
        Assert.Equal(["GMT-03:30", "GMT+00:00", "GMT+05:45"],
            new[] { -210, 0, 345 }.Select(static minutes => TallyonDefaults.Timezone(TimeSpan.FromMinutes(minutes))));
        // Region and script are dropped, nb is told as no, and an empty code becomes two dashes.
        Assert.Equal(["pt", "zh", "no", "--"], new[] { "pt-BR", "zh-Hant-TW", "nb-NO", "" }.Select(TallyonDefaults.LanguageCode));
        // The same 1080 by 1920 pixels measure about 4.6 inches diagonally at 480 dpi and 9.2 at
        // 240. An unknown density of 0 must give Tablet instead of failing.
        Assert.Equal(["Phone", "Tablet", "Tablet"],
            new[] { 480, 240, 0 }.Select(static dpi => TallyonDefaults.DeviceType("android", "", new Vector2(1080, 1920), dpi)));
        Assert.Equal("Unknown (platform=\"linux\")", TallyonDefaults.DeviceType("linux", "", default, 96));
    }

    public void Dispose() => run.Dispose();

    /// <summary>
    /// Waits for the upload to finish. True means that another call may be worthwhile, which is
    /// what the loops above rely on.
    /// </summary>
    private static bool Send() => Client.Transmit().Result;

    private static Task<HttpResponseMessage> Reply(string text, int status = 200) =>
        Task.FromResult(new HttpResponseMessage((HttpStatusCode)status) { Content = new StringContent(text) });

    /// <summary>
    /// Runs a frame before each check, so that work meant for the main thread gets done; after ten
    /// seconds of real time the test fails.
    /// </summary>
    private void PlayUntil(Func<bool> condition) => Assert.True(SpinWait.SpinUntil(() =>
    {
        run.Frame();
        return condition();
    }, 10_000));
}
