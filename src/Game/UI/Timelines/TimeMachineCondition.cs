using Game.Variables;

namespace Game.UI.Timelines;

/// <summary>Decides whether a clip of a time machine does something.</summary>
public abstract class TimeMachineCondition : DataAsset
{
    public abstract bool Requirement { get; }
}

public sealed class Always : TimeMachineCondition
{
    public override bool Requirement => true;
}

/// <summary>As if the clip were not there.</summary>
public sealed class Never : TimeMachineCondition
{
    public override bool Requirement => false;
}

/// <summary>When the player has just earned a crown, whose reward is about to be shown.</summary>
public sealed class EarnedCrown : TimeMachineCondition
{
    [Field] private BoolVariable willTriggerCrownRewardAnimation;

    public override bool Requirement => willTriggerCrownRewardAnimation.Value;
}

/// <summary>When the player has skipped the sequence.</summary>
public sealed class SkipTriggered : TimeMachineCondition
{
    public override bool Requirement => SkipInput.IsTriggered;
}
