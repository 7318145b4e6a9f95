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

    public TimeSpan RemainingDuration => startTime.AddSeconds(duration) - TimeService.Instance.GetCurrentTime().UtcNow;
    public bool IsActive => RemainingDuration > TimeSpan.Zero;

    /// <summary>Takes in a later modifier of the same type, unless that one is to be ignored.</summary>
    public bool Combine(LivesSystemTimeBasedModifier later)
    {
        if (later.Operation == CombineOperation.Add) duration += later.duration;
        else if (later.Operation == CombineOperation.Replace) (duration, startTime) = (later.duration, later.startTime);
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
