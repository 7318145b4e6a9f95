using System.Numerics;
using Engine.Drawing;
using Engine.Hosting;
using Engine.Objects;
using Game.Core;
using Game.Matches;
using Game.Shot;
using Game.States;
using Game.Tests.Accounts;
using Game.Tests.Map;
using Game.Tests.Matches;
using Services.StandIns;
using SkiaSharp;
using Xunit;

namespace Game.Tests.Road;

/// <summary>
/// Somebody who presses whatever can be pressed and drags anywhere, also twice and with second thoughts, while the window is
/// minimised and resized, the network comes and goes, servers and the store are slow or fail, and the game is started anew, on
/// one of two devices. A <see cref="Witness"/> watches. Every so often a <see cref="Wayfarer"/> has to find a table.
/// </summary>
public sealed class RandomPlayTests(ITestOutputHelper output) : Installations
{
    private const int MovesInARound = 250;
    private const float ShakingHand = 4;

    /// <summary>What the game rightly logs as an error when the test film's own button tells it to fail.</summary>
    private const string FilmMadeToFail = "ad did not finish due to an error.";

    /// <summary>What it rightly logs when an app has gone from the device since its button was shown.</summary>
    private const string AppGone = "Not allowed to share on current NativeAPP";

    /// <summary>Some dozens of frames.</summary>
    private static readonly TimeSpan slow = TimeSpan.FromMilliseconds(50);

    private readonly SKSurface surface = SKSurface.Create(new SKImageInfo(320, 180));
    private readonly SortedSet<string> statesSeen = [];
    private readonly List<string> presses = [];
    private Random random;

    [Fact]
    public void NothingFails() => Play(seed: 1, rounds: 6);

    [Theory(Explicit = true)]
    [MemberData(nameof(LongRun.Seeds), MemberType = typeof(LongRun))]
    public void NothingFailsInTheLongRun(int seed) => Play(seed, rounds: 40);

    protected override PlayedGame Create(string dataFolder, Dictionary<string, string> settings) => PlayedGame.AsShipped(dataFolder, settings);

    private void Play(int seed, int rounds)
    {
        random = new(seed);
        try
        {
            Restart();
            for (int round = 0; round < rounds; round++)
            {
                for (int move = 0; move < MovesInARound; move++)
                {
                    Disturb();
                    Move();
                }
                FindATable();
                if (round == 1) SkipAhead();
            }
            EveryPaymentHasArrived();
            output.WriteLine($"Up to level {Wayfarer.Level}, in {string.Join(' ', statesSeen)}");
        }
        finally
        {
            output.WriteLine($"{presses.Count} presses, the last ones {string.Join(", ", presses.TakeLast(30))}");
        }
    }

    private void Disturb()
    {
        if (Game.IsQuitting || Once(every: 500)) Restart();
        if (Once(every: 40)) Game.Host.Size = Once(every: 2) ? new(1280, 720) : new(random.Next(2000), random.Next(1200));
        if (Once(every: 60)) DeviceInfo.IsNetworkReachable = !Once(every: 3);
        if (Once(every: 20)) Pick(Loaded.All<StandIn>()).Condition = Pick(Enum.GetValues<Condition>());
        if (Once(every: 40))
        {
            Game.SetPaused(true);
            Game.Host.Advance(Once(every: 10) ? random.Next(2 * 24 * 3600) : random.Next(60));
            Game.SetPaused(false);
        }
    }

    private void Move()
    {
        if (Once(every: 25)) Game.PressKey(Key.Escape);
        if (Gesture.FindControls() is { Length: > 0 } controls && !Once(every: 4))
            Press(Gesture.Press(Pick(controls)));
        else if (Wayfarer.CanShoot && PlayedGame.Find("PowerBar/Track") is { } bar) Press(new("pull", PlayedGame.PlaceOf(bar), Anywhere()));
        if (Once(every: 3)) Game.Host.Give(new((InputKind)random.Next(3), random.Next(8) / 7, Screen.ToPixels(Anywhere())));

        for (int frames = random.Next(6); frames > 0; frames--) Game.Frame(Once(every: 20) ? random.NextDouble() * 3 : 0.1);
        Game.Frame(canvas: Once(every: 20) ? surface.Canvas : null);
        if (StateMachine.Instance.FocusedState is { } state) statesSeen.Add(state.Name);
    }

    private void Press(Gesture gesture)
    {
        presses.Add(gesture.What);
        switch (random.Next(12))
        {
            case 0:
                Game.Make(gesture);
                Game.Make(gesture);
                break;
            case 1: // so quickly that one frame gets it all
                foreach (InputKind kind in (InputKind[])[InputKind.PointerDown, InputKind.PointerUp, InputKind.PointerDown, InputKind.PointerUp])
                    Game.Host.Give(new(kind, Position: Screen.ToPixels(gesture.From)));
                break;
            case 2:
                Game.Make(gesture);
                Game.PressKey(Key.Escape);
                Game.Make(gesture);
                break;
            case 3:
                Game.Hold(gesture.From, gesture.To - gesture.From, frames: 1);
                Game.PressKey(Key.Escape);
                Game.LetGo();
                break;
            default:
                Game.Make(gesture);
                break;
        }
    }

    /// <summary>And mostly plays it out, so that the next round begins in a celebration or out of turns.</summary>
    private void FindATable()
    {
        if (Game.IsQuitting) Restart();
        (Game.Host.Size, DeviceInfo.IsNetworkReachable) = (new(1280, 720), true);
        foreach (StandIn standIn in Loaded.All<StandIn>()) standIn.Condition = Condition.Working;
        foreach (int finger in (int[])[0, 1]) Game.Host.Give(new(InputKind.PointerUp, finger));
        Game.Follow(new(random.Next()), static () => Wayfarer.CanShoot);
        if (Once(every: 3) || !ShotVariables.Instance.TapToAim.Value) return;
        bool isShaking = Once(every: 2) && !PlayedMatch.Match.Ruleset.TurnRule.HasUnlimitedTurns;
        Game.Follow(isShaking ? new(random.Next(), ShakingHand) : new(random.Next()), static () => PlayedMatch.State != MatchState.Ongoing);
    }

    /// <summary>Most screens come only further along the road.</summary>
    private void SkipAhead()
    {
        Restart();
        Game.StartAt(random.Next(Math.Max(Wayfarer.Level, 6), 25));
    }

    /// <summary>With a store that works, one more visit brings what it still owes.</summary>
    private void EveryPaymentHasArrived()
    {
        foreach (string device in (string[])["phone", "tablet"])
        {
            Restart(device);
            FindATable();
        }
        IEnumerable<string> stores = Directory.GetFiles(FolderOf("outside"), "*.json", SearchOption.AllDirectories).Where(static path => path.Contains("/Store/"));
        Assert.All(stores, static store => Assert.DoesNotContain("\"IsFinished\":false", File.ReadAllText(store)));
    }

    private void Restart() => Restart(Once(every: 4) ? "tablet" : "phone", Once(every: 4) ? ("Network", "offline") : null);

    private void Restart(string device, (string, string)? trouble = null)
    {
        DateTime? now = Game?.Host.UtcNow;
        Launch(device, trouble);
        Game.ExpectErrors(FilmMadeToFail, AppGone, PlayedMatch.NoPocketInSight);
        foreach (StandIn standIn in Loaded.All<StandIn>()) standIn.SlowDelay = slow;
        _ = new Witness(Game);
        if (now != null) Game.Host.StartedAt = now.Value.AddHours(Once(every: 2) ? 0 : random.Next(48));
    }

    private T Pick<T>(IReadOnlyList<T> from) => from[random.Next(from.Count)];

    private bool Once(int every) => random.Next(every) == 0;

    private Vector2 Anywhere() => Screen.Size * new Vector2(random.NextSingle(), random.NextSingle());
}
