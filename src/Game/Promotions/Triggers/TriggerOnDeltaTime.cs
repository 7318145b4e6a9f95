using System.Runtime.Serialization;

namespace Game.Promotions.Triggers;

public sealed class TriggerOnDeltaTimeConfig : TriggerConfig
{
    [Field] private bool allowTriggerMoreThanOnceOnUpdate;

    /// <summary>In seconds.</summary>
    [Field] public int DeltaTime { get; private set; }

    /// <summary>Whether it makes up for all that it missed at once. Otherwise it does so one pass of the clock at a time.</summary>
    public bool AllowTriggerMoreThanOnceOnUpdate => allowTriggerMoreThanOnceOnUpdate;

    public override Trigger InstantiateTrigger(Action onFired) => new TriggerOnDeltaTime(this, onFired);

    public override void OnValidate()
    {
        if (DeltaTime <= 0) Log.Error($"{Name} must define a deltaTime.");
    }
}

/// <summary>Fires each time so many seconds have passed since it was armed, also while the game was closed.</summary>
[DataContract]
public sealed class TriggerOnDeltaTime : Trigger
{
    /// <summary>Of all that it missed in one round, it makes up for the first time and the last hundred.</summary>
    private const int MostMissed = 100;

    [DataMember] private long startTimestamp = PromoClock.None;
    [DataMember] private int deltaTime;

    internal TriggerOnDeltaTime(TriggerOnDeltaTimeConfig config, Action onFired) : base(config, onFired) => deltaTime = config.DeltaTime;

    public override long TimeOfNextActivation =>
        CurrentTimestamp < 0 || startTimestamp + deltaTime < CurrentTimestamp ? PromoClock.None : startTimestamp + deltaTime;

    public override void SetCurrentTimestamp(long time)
    {
        if (!IsArmed || time < CurrentTimestamp) return;
        if (CurrentTimestamp == PromoClock.None) startTimestamp = time;
        CurrentTimestamp = time;
        if (deltaTime < 1 || IsFiring) return;

        while (IsArmed && startTimestamp + deltaTime <= time)
        {
            Activate(startTimestamp += deltaTime);
            if (CurrentTimestamp != time) return; // its offer has put it aside, and perhaps armed it anew
            startTimestamp += Math.Max(0, (time - startTimestamp) / deltaTime - MostMissed) * deltaTime;
            if (!((TriggerOnDeltaTimeConfig)Config).AllowTriggerMoreThanOnceOnUpdate) return;
        }
    }

    internal override bool Fits(TriggerConfig config) => config is TriggerOnDeltaTimeConfig;

    protected override long FindNextMoment() =>
        deltaTime < 1 ? PromoClock.Never : CurrentTimestamp == PromoClock.None ? PromoClock.None : Math.Max(CurrentTimestamp, startTimestamp + deltaTime);
}
