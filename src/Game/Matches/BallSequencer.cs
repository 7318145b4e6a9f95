namespace Game.Matches;

/// <summary>Gives a ball its place in the order, in levels that have one.</summary>
public sealed class BallSequencer : Behaviour
{
    [Field] private bool useBallSequence;
    [Field] private int sequence;

    public bool UseBallSequence => useBallSequence;
    /// <summary>Balls with the same number may be potted in any order.</summary>
    public int Sequence => sequence;
}
