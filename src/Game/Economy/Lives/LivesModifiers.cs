using Game.Core.Clocks;

namespace Game.Economy.Lives;

public enum ModifierType { DontSubtractLives = 0 }

/// <summary>What a new modifier does to one of its type that still runs.</summary>
public enum CombineOperation { Add = 0, Replace = 1, Ignore = 2 }

/// <summary>A stretch of time in which lives follow another rule.</summary>
[Fields]
public abstract class LivesSystemTimeBasedModifier
{
    /// <summary>In seconds.</summary>
    [Field] private float duration;
    [Field] private DateTime startTime;

    protected LivesSystemTimeBasedModifier(float seconds, DateTime start) => (duration, startTime) = (seconds, start);

    public abstract ModifierType Modifier { get; }
    public abstract CombineOperation Operation { get; }

    public DateTime End => Start.AddSeconds(duration);
    public TimeSpan RemainingDuration => End - Now;
    public bool IsActive => RemainingDuration > TimeSpan.Zero;

    /// <summary>In <see cref="Clock.Seconds"/>, if it has begun in this run and no server has told the time since.</summary>
    public double? BeganAt { get; set; }

    private static DateTime Now => TimeService.Instance.GetCurrentTime().UtcNow;
    private DateTime Start => BeganAt is { } began ? Now.AddSeconds(began - Clock.Seconds) : startTime;

    /// <summary>Notes its true start, now that the time is reliable.</summary>
    public void SetStart() => (startTime, BeganAt) = (Start, null);

    /// <summary>Takes in a later modifier of the same type, unless that one is to be ignored.</summary>
    public bool Combine(LivesSystemTimeBasedModifier later)
    {
        if (later.Operation == CombineOperation.Add) duration += later.duration;
        else if (later.Operation == CombineOperation.Replace) (duration, startTime, BeganAt) = (later.duration, later.startTime, later.BeganAt);
        return later.Operation != CombineOperation.Ignore;
    }
}

/// <summary>While it runs, levels cost no life.</summary>
[Fields]
public sealed class InfiniteLivesModifier(float seconds, DateTime activationTime, CombineOperation operation)
    : LivesSystemTimeBasedModifier(seconds, activationTime)
{
    [Field] private CombineOperation combineOperation = operation;

    private InfiniteLivesModifier() : this(0, default, default) { }

    public override ModifierType Modifier => ModifierType.DontSubtractLives;
    public override CombineOperation Operation => combineOperation;
}
