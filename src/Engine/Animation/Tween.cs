using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using Engine.Routines;
using Engine.Running;

namespace Engine.Animation;

/// <summary>
/// Something that happens over time: a value on its way, a pause, or a sequence of these. It plays by itself from the
/// moment it is made, ends with its owner, and is forgotten at its end unless kept. A routine may wait for it.
/// <see cref="TweenOptions"/> has what can be said about it.
/// </summary>
public abstract class Tween : IWait
{
    internal const int Forever = 0;
    /// <summary>Seconds that sums of durations may be off by.</summary>
    private const double Tolerance = 1e-6;

    private enum Stage { Waiting, Running, Done }

    internal EngineObject Owner;
    internal Ease Ease;
    internal Curve EaseCurve;
    internal float Delay;
    internal int Repeats = 1;
    internal RepeatMode RepeatMode;
    internal bool IsKept, IsUnscaled;
    internal Action Started, Stepped, Completed;

    private Stage stage;
    private double time;
    private bool isPlaying = true, isKilled, isStep, hasBegun;
    private int frameOfStart = Time.Frame;

    private protected Tween() => Tweens.Add(this);

    /// <summary>Whether there is still something to come: it was not killed and has not ended, or it is kept.</summary>
    public bool IsAlive => !isKilled && (IsKept || isStep || stage != Stage.Done);
    public bool IsPlaying => IsAlive && isPlaying;
    public bool IsBackwards { get; private set; }
    public bool IsComplete => stage == Stage.Done;
    bool IWait.IsDone => !IsAlive || IsComplete;

    /// <summary>How much of the playing time has passed, from 0 to 1, the delay left out; for an endless one, of this round.</summary>
    public float ElapsedShare
    {
        get
        {
            double run = time - Delay;
            if (run <= 0) return 0;
            if (Duration <= 0) return 1;
            return (float)(Repeats == Forever ? run / Duration % 1 : Math.Min(1, run / (Duration * Repeats)));
        }
    }

    /// <summary>Seconds of one round.</summary>
    internal abstract double Duration { get; }
    internal double Length => Repeats == Forever ? double.PositiveInfinity : Delay + Duration * Repeats;
    private bool IsOwnerGone => Owner is not null && Owner == null;

    /// <summary>Makes a tween that hands out numbers on their way from one to another.</summary>
    public static ValueTween Value(float from, float to, float seconds, Action<float> step) =>
        new ValueTween<Action<float>>(step, _ => new(from, 0, 0, 0), static (step, value) => step(value.X), new(to, 0, 0, 0), seconds);

    public static ValueTween Value(Vector2 from, Vector2 to, float seconds, Action<Vector2> step) =>
        new ValueTween<Action<Vector2>>(step, _ => new(from, 0, 0), static (step, value) => step(new(value.X, value.Y)), new(to, 0, 0), seconds);

    public static ValueTween Value(Vector3 from, Vector3 to, float seconds, Action<Vector3> step) =>
        new ValueTween<Action<Vector3>>(step, _ => new(from, 0), static (step, value) => step(new(value.X, value.Y, value.Z)), new(to, 0), seconds);

    public static ValueTween Value(Color from, Color to, float seconds, Action<Color> step) =>
        new ValueTween<Action<Color>>(step, _ => from.ToVector(), static (step, value) => step(value.ToColor()), to.ToVector(), seconds);

    /// <summary>Calls an action after some seconds. Until then the tween is alive; it can be completed at once or killed.</summary>
    public static Tween Call(float seconds, Action action) => new Interval(seconds).OnComplete(action);

    /// <summary>Kills every tween of an owner; nothing is called.</summary>
    public static void KillAll(EngineObject owner) => Tweens.KillAll(owner);

    /// <summary>Completes every tween of an owner, apart from endless ones.</summary>
    public static void CompleteAll(EngineObject owner) => Tweens.CompleteAll(owner);

    /// <summary>Plays forward from where it stands. At its end, or killed, it stays as it is.</summary>
    public void Play() => Play(backwards: false);

    public void PlayBackwards() => Play(backwards: true);

    public void Pause() => isPlaying = false;

    /// <summary>Plays again from the very beginning, delay included.</summary>
    public void Restart()
    {
        if (!IsAlive || isStep) return;
        Rewind();
        isPlaying = false;
        Play();
    }

    /// <summary>Goes to the end at once; everything that should be called on the way is called. An endless one stays as it is.</summary>
    public void Complete()
    {
        if (!IsAlive || isStep || Repeats == Forever) return;
        IsBackwards = false;
        MoveTo(double.PositiveInfinity);
    }

    /// <summary>Stops where it is and forgets it; nothing is called.</summary>
    public void Kill() => isKilled = true;

    /// <summary>Moves on by a frame; false once it can be forgotten.</summary>
    internal bool Advance()
    {
        if (!IsAlive || isStep || IsOwnerGone) return false;
        if (!isPlaying) return true;
        double passed = frameOfStart == Time.Frame ? 0 : IsUnscaled ? Time.RealDelta : Time.Delta;
        if (IsBackwards) MoveBackTo(time - passed);
        else MoveTo(time + passed);
        if (IsBackwards ? time <= 0 : IsComplete)
        {
            isPlaying = false;
            if (!IsKept) Kill();
        }
        return IsAlive;
    }

    /// <summary>Hands it to a sequence, which from now on plays it.</summary>
    internal void BecomeStep()
    {
        if (Repeats == Forever) throw new InvalidOperationException("An endless tween cannot be part of a sequence; repeat the sequence instead.");
        if (isStep) throw new InvalidOperationException("This tween is already part of a sequence.");
        isStep = true;
        Measure();
    }

    internal void MoveTo(double target)
    {
        if (stage == Stage.Done || isKilled || IsOwnerGone) return;
        if (target < Delay)
        {
            time = target;
            return;
        }
        if (stage == Stage.Waiting) Start();
        if (isKilled) return;
        time = target > Length - Tolerance ? Length : target;
        ShowTime();
        Guard.Call(Stepped);
        if (isKilled || time < Length) return;
        stage = Stage.Done;
        Guard.Call(Completed);
    }

    internal void MoveBackTo(double target)
    {
        time = Math.Clamp(target, 0, time);
        if (stage == Stage.Waiting || isKilled || IsOwnerGone) return;
        if (time < Delay)
        {
            stage = Stage.Waiting;
            ShowBeginning();
        }
        else
        {
            stage = Stage.Running;
            ShowTime();
        }
        Guard.Call(Stepped);
    }

    /// <summary>Goes back to the state before the start and calls nothing.</summary>
    internal void Rewind()
    {
        time = 0;
        if (stage == Stage.Waiting) return;
        stage = Stage.Waiting;
        if (!isKilled && !IsOwnerGone) ShowBeginning();
    }

    /// <summary>Works out the duration where it depends on the present state.</summary>
    private protected virtual void Measure() { }

    /// <summary>Takes note of the state that the first round starts from.</summary>
    private protected virtual void Begin() { }

    private protected abstract void ShowBeginning();

    /// <summary>Shows a point of a round; a mirrored round runs from 1 to 0.</summary>
    private protected abstract void Show(int round, double share);

    private protected double Eased(double share) =>
        EaseCurve != null ? EaseCurve.Evaluate((float)share) : Ease == Ease.Linear ? share : Ease.At((float)share);

    private protected bool IsMirrored(int round) => RepeatMode == RepeatMode.BackAndForth && round % 2 != 0;

    private void Play(bool backwards)
    {
        if (!IsAlive || isStep) return;
        if (!isPlaying) frameOfStart = Time.Frame;
        isPlaying = true;
        IsBackwards = backwards;
    }

    private void Start()
    {
        stage = Stage.Running;
        if (!hasBegun)
        {
            hasBegun = true;
            if (!isStep) Measure();
            Begin();
        }
        Guard.Call(Started);
    }

    private void ShowTime()
    {
        int round = 0;
        double share = 1;
        if (Duration > 0)
        {
            double rounds = (time - Delay) / Duration;
            round = (int)rounds;
            if (Repeats != Forever && round >= Repeats) round = Repeats - 1;
            share = Math.Min(1, rounds - round);
        }
        Show(round, IsMirrored(round) ? 1 - share : share);
    }
}
