/*
 * Combines several triggers into one that fires when CanActivate finds enough of them done, by
 * default all. The constructor builds the children from the config and gives each a callback with
 * its index. Time flows down through SetCurrentTimestamp; a child that fires comes back up through
 * ActivatedTrigger, which marks it, takes over its time and either fires the group or enables the
 * next child. BeginRound then clears the marks, and UpdateState arms or disables each child to
 * match them.
 */
using System.Runtime.Serialization;
using Engine.Content;

namespace Game.Promotions.Triggers;

public abstract class TriggerOnNestedTriggersConfig : TriggerConfig
{
    [Field] private TriggerConfig[] triggerConfigs = [];

    public IReadOnlyList<TriggerConfig> TriggerConfigs => triggerConfigs;

    /// <summary>Whether there are no more than so many below it. One that lists itself has no end of them.</summary>
    internal bool HasAtMost(ref int left)
    {
        // The budget is shared by the whole tree through the ref, so it counts descendants at all
        // depths. From 100, the 101st brings it to -1 and ends the search, which is also what
        // stops a config that contains itself.
        foreach (TriggerConfig child in triggerConfigs)
        {
            if (--left < 0 || child is TriggerOnNestedTriggersConfig nested && !nested.HasAtMost(ref left)) return false;
        }
        return true;
    }
}

/// <summary>A trigger inside another, and whether it has fired in this round.</summary>
[DataContract]
public sealed class TriggerActivation(Trigger trigger)
{
    [DataMember] public Trigger Trigger { get; private set; } = trigger;
    [DataMember] public bool Activated { get; set; }
}

/// <summary>Fires when enough of its children have. A child that has fired rests until the next round.</summary>
[DataContract]
public abstract class TriggerOnNestedTriggersBase : Trigger
{
    private const int MostBelow = 100;

    protected TriggerOnNestedTriggersBase(TriggerOnNestedTriggersConfig config, Action onFired) : base(config, onFired)
    {
        // The check has to come before the children are built, since a config that lists itself
        // would instantiate triggers without end.
        int left = MostBelow;
        if (!config.HasAtMost(ref left)) throw new ContentException($"The trigger {config.Name} lists itself, or more than {MostBelow} others.");
        if (config.TriggerConfigs.Count == 0) Log.Warning("NestedTrigger initialized without child triggers");
        Children = [.. config.TriggerConfigs.Select((child, index) => new TriggerActivation(child.InstantiateTrigger(() => ActivatedTrigger(index))))];
        UpdateState();
    }

    [DataMember(Name = "triggersStatus")] protected TriggerActivation[] Children { get; private set; }

    protected virtual bool CanActivate => Array.TrueForAll(Children, static child => child.Activated);

    public override void SetCurrentTimestamp(long time)
    {
        if (!IsArmed) return;
        // A child may fire inside this call, so ActivatedTrigger can run, and even start a new
        // round, before the loop reaches the next child.
        foreach (TriggerActivation child in Children) child.Trigger.SetCurrentTimestamp(time);
        if (Enabled) CurrentTimestamp = time; // if it has fired and been put aside, it begins its next round without a time
    }

    public override void ResetTrigger()
    {
        base.ResetTrigger();
        BeginRound(static child => child.ResetTrigger());
    }

    public override void SoftResetTrigger()
    {
        base.SoftResetTrigger();
        BeginRound(static child => child.SoftResetTrigger());
    }

    internal override void WaitFrom(long now)
    {
        base.WaitFrom(now);
        foreach (TriggerActivation child in Children) child.Trigger.WaitFrom(now);
    }

    /// <summary>
    /// Saved children are matched to configs by position. There may be fewer children than configs
    /// but not more, because SetConfigAfterLoad looks up a config for each child's index. A missing
    /// array makes the comparison false.
    /// </summary>
    internal override bool Fits(TriggerConfig config) =>
        config is TriggerOnNestedTriggersConfig { TriggerConfigs: var configs } && Children?.Length <= configs.Count &&
        Children.Zip(configs).All(static pair => pair.First?.Trigger?.Fits(pair.Second) == true);

    internal override void SetConfigAfterLoad(TriggerConfig config, Action onFired)
    {
        // Each child gets a new callback with its own index, since only the children and their
        // marks are saved.
        foreach ((int index, TriggerActivation child) in Children.Index())
        {
            child.Trigger.SetConfigAfterLoad(((TriggerOnNestedTriggersConfig)config).TriggerConfigs[index], () => ActivatedTrigger(index));
        }
        base.SetConfigAfterLoad(config, onFired);
    }

    internal override void Retire()
    {
        base.Retire();
        foreach (TriggerActivation child in Children) child.Trigger.Retire();
    }

    /// <summary>Whether a child that has not fired yet is listened to.</summary>
    protected virtual bool IsInTurn(int index) => true;

    protected override long FindNextMoment()
    {
        long next = PromoClock.Never;
        foreach (TriggerActivation child in Children) next = Math.Min(next, child.Trigger.NextMoment);
        return next;
    }

    protected sealed override void UpdateState()
    {
        for (int i = 0; i < Children.Length; i++)
        {
            // Only children that have not fired and are in turn are armed, from the group's own
            // time; the others are disabled, so a fired child stays quiet until its mark is
            // cleared.
            if (Enabled && !Children[i].Activated && IsInTurn(i)) Children[i].Trigger.Arm(CurrentTimestamp);
            else Children[i].Trigger.DisableTrigger();
        }
        base.UpdateState();
    }

    private void ActivatedTrigger(int index)
    {
        // A child's firing is dropped while the group is not armed or is in the middle of firing
        // itself.
        if (!IsArmed || IsFiring) return;
        TriggerActivation child = Children[index];
        child.Activated = true;
        // The group takes the time its child gives for the firing, so that its own firing carries
        // that time. It is read before the child is disabled.
        CurrentTimestamp = child.Trigger.TimeOfFiring(CurrentTimestamp);
        child.Trigger.DisableTrigger();
        // The marks are still set while Activate runs and are cleared only afterwards. If more
        // children are needed, the next one by index is enabled unless it has already fired, which
        // moves a group that listens in turn on to its next step.
        if (CanActivate)
        {
            Activate(CurrentTimestamp);
            BeginRound(static child => child.SoftResetTrigger());
        }
        else if (index + 1 < Children.Length && !Children[index + 1].Activated) Children[index + 1].Trigger.EnableTrigger();
    }

    private void BeginRound(Action<Trigger> reset)
    {
        // All marks must be cleared before UpdateState runs, because it arms only the children
        // without one.
        foreach (TriggerActivation child in Children)
        {
            reset(child.Trigger);
            child.Activated = false;
        }
        if (Enabled) UpdateState();
    }
}
