using System.Numerics;
using Engine.Drawing;
using Engine.Hosting;
using Game.Core;
using Game.Matches;
using Game.Shot;
using Game.States;
using Game.Tests.Accounts;
using Game.Tests.Map;
using Game.Tests.Matches;
using SkiaSharp;
using Xunit;

namespace Game.Tests.Road;

/// <summary>
/// Somebody who presses whatever can be pressed and drags anywhere, while the window is minimised and resized, the network
/// comes and goes, and the game is started anew, on one of two devices. Every so often a <see cref="Wayfarer"/> has to find a table.
/// </summary>
public sealed class RandomPlayTests(ITestOutputHelper output) : Installations
{
    private const int MovesInARound = 250;
    private const float ShakingHand = 4;

    /// <summary>What the game rightly logs as an error when the test film's own button tells it to fail.</summary>
    private const string FilmMadeToFail = "ad did not finish due to an error.";

    private readonly SKSurface surface = SKSurface.Create(new SKImageInfo(320, 180));
    private readonly SortedSet<string> statesSeen = [];
    private Random random;
    private int presses;

    [Fact]
    public void NothingFails() => Play(seed: 1, rounds: 6);

    [Theory(Explicit = true)]
    [MemberData(nameof(LongRun.Seeds), MemberType = typeof(LongRun))]
    public void NothingFailsInTheLongRun(int seed) => Play(seed, rounds: 40);

    protected override PlayedGame Create(string dataFolder, Dictionary<string, string> settings) => PlayedGame.AsShipped(dataFolder, settings);

    private void Play(int seed, int rounds)
    {
        random = new(seed);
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
        output.WriteLine($"{presses} presses, up to level {Wayfarer.Level}, in {string.Join(' ', statesSeen)}");
    }

    private void Disturb()
    {
        if (Game.IsQuitting || Once(every: 500)) Restart();
        if (Once(every: 40)) Game.Host.Size = Once(every: 2) ? new(1280, 720) : new(random.Next(2000), random.Next(1200));
        if (Once(every: 60)) DeviceInfo.IsNetworkReachable = !Once(every: 3);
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
        {
            Gesture press = Gesture.Press(controls[random.Next(controls.Length)]);
            for (int times = Once(every: 5) ? 2 : 1; times > 0; times--, presses++) Game.Make(press);
        }
        else if (Wayfarer.CanShoot && PlayedGame.Find("PowerBar/Track") is { } bar) Game.Make(new("pull", PlayedGame.PlaceOf(bar), Anywhere()));
        if (Once(every: 3)) Game.Host.Give(new((InputKind)random.Next(3), random.Next(8) / 7, Screen.ToPixels(Anywhere())));

        for (int frames = random.Next(6); frames > 0; frames--) Game.Frame(Once(every: 20) ? random.NextDouble() * 3 : 0.1);
        Game.Frame(canvas: Once(every: 20) ? surface.Canvas : null);
        if (StateMachine.Instance.FocusedState is { } state) statesSeen.Add(state.Name);
    }

    /// <summary>And mostly plays it out, so that the next round begins in a celebration or out of turns.</summary>
    private void FindATable()
    {
        if (Game.IsQuitting) Restart();
        (Game.Host.Size, DeviceInfo.IsNetworkReachable) = (new(1280, 720), true);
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

    private void Restart()
    {
        DateTime? now = Game?.Host.UtcNow;
        Launch(Once(every: 4) ? "tablet" : "phone", Once(every: 4) ? ("Network", "offline") : null);
        Game.ExpectErrors(FilmMadeToFail, PlayedMatch.NoPocketInSight);
        if (now != null) Game.Host.StartedAt = now.Value.AddHours(Once(every: 2) ? 0 : random.Next(48));
    }

    private bool Once(int every) => random.Next(every) == 0;

    private Vector2 Anywhere() => Screen.Size * new Vector2(random.NextSingle(), random.NextSingle());
}
