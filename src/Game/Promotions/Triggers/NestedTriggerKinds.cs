/*
 * Defines three ways for a trigger to depend on child triggers: all of them, any of them, or one
 * after the other. Each configuration makes its own kind of trigger, and the shared work lies in
 * TriggerOnNestedTriggersBase. The kinds differ only in what they override, such as CanActivate
 * and IsInTurn.
 */
using System.Runtime.Serialization;

namespace Game.Promotions.Triggers;

public sealed class TriggerOnNestedAndTriggersConfig : TriggerOnNestedTriggersConfig
{
    public override Trigger InstantiateTrigger(Action onFired) => new TriggerOnNestedAndTriggers(this, onFired);
}

public sealed class TriggerOnNestedOrTriggersConfig : TriggerOnNestedTriggersConfig
{
    public override Trigger InstantiateTrigger(Action onFired) => new TriggerOnNestedOrTriggers(this, onFired);
}

public sealed class TriggerOnNestedSequencedTriggersConfig : TriggerOnNestedTriggersConfig
{
    public override Trigger InstantiateTrigger(Action onFired) => new TriggerOnNestedSequencedTriggers(this, onFired);
}

/// <summary>Fires when all its children have, in any order.</summary>
[DataContract]
public sealed class TriggerOnNestedAndTriggers(TriggerOnNestedAndTriggersConfig config, Action onFired) : TriggerOnNestedTriggersBase(config, onFired)
{
    /// <summary>
    /// Trigger.Restore asks this, so a saved trigger is dropped if its configuration has become,
    /// say, the "or" kind.
    /// </summary>
    internal override bool Fits(TriggerConfig config) => config is TriggerOnNestedAndTriggersConfig && base.Fits(config);
}

/// <summary>Fires when any of its children does.</summary>
[DataContract]
public sealed class TriggerOnNestedOrTriggers(TriggerOnNestedOrTriggersConfig config, Action onFired) : TriggerOnNestedTriggersBase(config, onFired)
{
    /// <summary>
    /// One activated child is enough; with no children it is false.
    /// </summary>
    protected override bool CanActivate => Array.Exists(Children, static child => child.Activated);

    internal override bool Fits(TriggerConfig config) => config is TriggerOnNestedOrTriggersConfig && base.Fits(config);
}

/// <summary>Fires when its children have, one after the other.</summary>
[DataContract]
public sealed class TriggerOnNestedSequencedTriggers(TriggerOnNestedSequencedTriggersConfig config, Action onFired)
    : TriggerOnNestedTriggersBase(config, onFired)
{
    /// <summary>
    /// Known only when the last child is in turn. Of three children, the second must have activated
    /// first; until then, and with no children, the answer is PromoClock.None.
    /// </summary>
    public override long TimeOfNextActivation =>
        Children is [.., { } last] && IsInTurn(Children.Length - 1) ? last.Trigger.TimeOfNextActivation : PromoClock.None;

    internal override bool Fits(TriggerConfig config) => config is TriggerOnNestedSequencedTriggersConfig && base.Fits(config);

    /// <summary>
    /// The first child is in turn from the start. Child 2 looks only at child 1, which in turn had
    /// to wait for child 0.
    /// </summary>
    protected override bool IsInTurn(int index) => index == 0 || Children[index - 1].Activated;
}
