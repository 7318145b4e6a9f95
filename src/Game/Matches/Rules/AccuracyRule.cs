using Game.Physics;

namespace Game.Matches.Rules;

/// <summary>Counts how often the player hits.</summary>
public abstract class AccuracyRule : RuleBase
{
    /// <summary>The shot is over, and it is known whether it failed.</summary>
    public virtual void HandleShotResults(ShotResults results) { }
}
