namespace Game.Matches;

/// <summary>Marks a ball that has to be potted, in levels that say which.</summary>
public sealed class BallTargetter : Behaviour
{
    [Field] private bool isTarget;

    public bool IsTarget => isTarget;
}
