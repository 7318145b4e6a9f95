/*
 * Checks how tweens and sequences move, wait, repeat, end and fail as game time passes. xUnit
 * makes a new instance for each test, so the running game, the log and the ball start afresh, and
 * Dispose ends that game. The tests build tweens, advance the game mostly in quarter-second
 * frames, and compare the values read or the order of the entries that callbacks left in the log.
 */
using System.Numerics;
using Engine.Animation;
using Engine.Objects;
using Engine.Routines;
using Engine.Running;
using Xunit;

namespace Engine.Tests.Animation;

public sealed class TweenTests : IDisposable
{
    /// <summary>
    /// A quarter has an exact binary form, so sums of frame times carry no rounding error and a
    /// test can land exactly on the end of a step.
    /// </summary>
    private const double Quarter = 0.25;

    private readonly TestRun game = new();
    private readonly List<string> log = [];
    private readonly Transform ball;

    public TweenTests() => ball = new SceneObject("Ball").Transform;

    public void Dispose() => game.Dispose();

    [Fact]
    public void AValueGoesItsWayAfterTheDelay()
    {
        List<float> values = [];
        Tween tween = Tween.Value(0, 10, 1, values.Add).WithEase(Ease.Linear).WithDelay(0.5f).OnStart(Note("start")).OnComplete(Note("end"));
        Frames(1);
        Assert.Empty(values);
        // The delay of 0.5 is used up at the second frame, so these five frames show 0, 0.25, 0.5,
        // 0.75 and 1 of the way.
        Frames(5);
        Assert.Equal([0f, 2.5f, 5, 7.5f, 10], values);
        Assert.Equal(["start", "end"], log);
        Assert.False(tween.IsAlive);
        // A tween that has ended can't be revived: neither call may add a sixth value.
        tween.Play();
        tween.Restart();
        Frames(2);
        Assert.Equal(5, values.Count);
    }

    [Fact]
    public void OptionsShapeTheWay()
    {
        // The distance to the origin is 5, so moving there at speed 10 takes 0.5 seconds and one
        // frame leaves 2.5.
        ball.Position = new(3, 4, 0);
        ball.LocalAngle = 10;
        (string, Tween, Func<float>, float[])[] cases =
        [
            ("relative", ball.RotateBy(20, 0.5f), () => ball.LocalAngle, [20, 30, 30]),
            ("at speed", ball.MoveTo(Vector3.Zero, 10).AtSpeed(), () => ball.Position.Length(), [2.5f, 0, 0]),
            ("number at speed", Number(0, 4, 8).AtSpeed(), () => number, [2, 4, 4]),
            ("from", ball.ScaleTo(0, 0.5f).From(), () => ball.LocalScale.X, [0.5f, 1, 1]),
            ("snapped", Number(0, 3, 1).Snapped(), () => number, [1, 2, 2, 3]),
            ("back and forth", Number(0, 4, 0.5f).RepeatForever(RepeatMode.BackAndForth), () => number, [2, 4, 2, 0, 2]),
            ("onward", Number(0, 4, 0.5f).RepeatForever(RepeatMode.Onward), () => number, [2, 4, 6]),
            ("punch", ball.PunchScale(0.4f, 1, elasticity: 0.5f), () => ball.LocalScale.X, [1.3f, 1, 0.95f, 1]),
            ("jump", ball.JumpTo(new(8, 0, 0), 2, 1), () => ball.Position.Y, [1.5f, 2, 1.5f, 0]),
        ];
        // The cases are built together and several write to the same number, so each waits for its
        // turn. A start value is taken when the tween plays, not when it is made: the jump rises
        // from height 0, where the earlier move left the ball, not from 4.
        foreach ((_, Tween tween, _, _) in cases) tween.Pause();
        foreach ((string name, Tween tween, Func<float> read, float[] expected) in cases)
        {
            tween.WithEase(Ease.Linear).Play();
            foreach (float value in expected)
            {
                game.Frame(Quarter);
                Assert.True(Math.Abs(value - read()) < 1e-4f, $"{name}: {read()} instead of {value}");
            }
            // An endless case would otherwise go on writing to number while later cases read it.
            tween.Kill();
        }
    }

    [Fact]
    public void ASequencePutsStepsInOrder()
    {
        // The move lasts from 0 to 0.5 with the scaling beside it, the call comes at 0.5, the wait
        // ends at 0.75 and the second move at 1. Insert counts its 0.1 from the start of the
        // sequence.
        Sequence sequence = new Sequence()
            .Append(ball.LocalMoveTo(new(1, 0, 0), 0.5f).WithEase(Ease.Linear).OnComplete(Note("there")))
            .Join(ball.ScaleTo(2, 0.25f))
            .Call(Note("call"))
            .Wait(0.25f)
            .Append(ball.LocalMoveTo(new(1, 0, 0), 0.25f).Relative().OnStart(Note("on")))
            .Insert(0.1f, new Sequence().Call(Note("inserted")))
            .OnComplete(Note("end"));
        Frames(1);
        Assert.Equal((0.5f, 2f), (ball.LocalPosition.X, ball.LocalScale.X));
        Assert.Equal(["inserted"], log);
        Frames(3);
        Assert.Equal(["inserted", "there", "call", "on", "end"], log);
        Assert.Equal(2, ball.LocalPosition.X);
        Assert.False(sequence.IsAlive);
    }

    [Fact]
    public void AnEndlessSwingKeepsItsInstantFirstSteps()
    {
        ball.LocalPosition = new(0, 50, 0);
        game.Frame();
        // The first two steps take no time, so the ball leaves 50 and swings from -2. On the way
        // back it must turn at -2 again and not pass through the instant steps to 0 or 50.
        new Sequence()
            .Append(ball.LocalMoveTo(Vector3.Zero, 0))
            .Append(ball.LocalMoveTo(new(0, -2, 0), 0).Relative())
            .Append(ball.LocalMoveTo(new(0, 2, 0), 0.5f).WithEase(Ease.SineInOut))
            .RepeatForever(RepeatMode.BackAndForth);
        List<float> heights = [];
        for (int i = 0; i < 8; i++)
        {
            game.Frame(Quarter);
            heights.Add(MathF.Round(ball.LocalPosition.Y, 3));
        }
        Assert.Equal([0, 2, 0, -2, 0, 2, 0, -2], heights);
    }

    [Fact]
    public void CompletingCallsEverythingAndKillingNothing()
    {
        Sequence Build() =>
            new Sequence().OwnedBy(ball).Wait(1).Call(Note("middle")).Append(ball.ScaleTo(3, 1).OnComplete(Note("scaled"))).OnComplete(Note("end"));
        Build();
        Tween.KillAll(ball);
        // Three seconds outlast the two of the sequence, so an entry would have shown by now.
        Frames(12);
        Assert.Empty(log);

        Build();
        // No frame passes here: the callbacks still due run within the call, in the order of their
        // steps.
        Tween.CompleteAll(ball);
        Assert.Equal(["middle", "scaled", "end"], log);
        Assert.Equal(3, ball.LocalScale.X);

        Tween call = Tween.Call(5, Note("late"));
        Assert.True(call.IsAlive);
        call.Complete();
        call.Complete();
        Assert.False(call.IsAlive);
        Assert.Equal(1, log.Count(static entry => entry == "late"));
    }

    [Fact]
    public void AKeptTweenPlaysBothWays()
    {
        Tween tween = Number(0, 1, 0.5f).Kept();
        tween.Pause();
        Frames(2);
        tween.PlayBackwards();
        Frames(2);
        Assert.Equal((0f, true), (tween.ElapsedShare, tween.IsBackwards));
        tween.Play();
        Frames(2);
        Assert.Equal((1f, 1f, true), (number, tween.ElapsedShare, tween.IsAlive));
        tween.PlayBackwards();
        // Half of the 0.5 seconds, counted back from the end, where the kept tween stayed alive.
        Frames(1);
        Assert.Equal(0.5f, tween.ElapsedShare);
        Frames(1);
        Assert.Equal((0f, 0f), (number, tween.ElapsedShare));
        tween.Restart();
        Frames(3);
        Assert.Equal(1, number);
    }

    [Fact]
    public void ATweenEndsWithItsOwnerAndAFaultEndsOnlyItself()
    {
        bool waited = false;
        ball.MoveTo(Vector3.One, 1).OnComplete(Note("owner gone"));
        // It throws at its first step. A single error after six frames shows that it wasn't run
        // again.
        Tween.Value(0, 1, 1, _ => throw new InvalidOperationException("broken step"));
        Tween.Call(0.5f, Note("other"));
        // Six frames are then 1.5 real seconds but 0.75 of game time, so the unscaled call comes
        // at the second frame and the other at the fourth.
        Time.Scale = 0.5f;
        Tween real = Tween.Call(0.5f, Note("real")).Unscaled();
        SharedRoutines.Start(Wait());
        EngineObject.Destroy(ball.SceneObject);
        Frames(6);
        Assert.Equal(["real", "other"], log);
        Assert.True(waited);
        Assert.Contains("broken step", Assert.Single(game.Errors));

        System.Collections.IEnumerator Wait()
        {
            yield return real;
            waited = true;
        }
    }

    [Fact]
    public void AFrameMakesNoGarbage()
    {
        for (int i = 0; i < 50; i++)
            new Sequence().Append(ball.ScaleTo(2, 0.5f)).Join(ball.RotateBy(5, 0.2f)).RepeatForever(RepeatMode.BackAndForth);
        // What is allocated only while the tweens get going falls before the measurement.
        game.Frames(30);
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 100; i++) Tweens.Advance();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    private float number;

    private ValueTween Number(float from, float to, float seconds) => Tween.Value(from, to, seconds, value => number = value);

    private Action Note(string text) => () => log.Add(text);

    private void Frames(int count)
    {
        for (int i = 0; i < count; i++) game.Frame(Quarter);
    }
}
