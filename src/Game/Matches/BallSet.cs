/*
 * Each kind of set answers one question about a ball: any ball, a listed number, a listed type, or
 * one exact pair of type and number. An empty list matches no ball.
 */
using Game.Physics;

namespace Game.Matches;

/// <summary>Describes balls by what they are, for levels to refer to.</summary>
public abstract class BallSet : DataAsset
{
    public abstract bool IsBallFromSet(Ball ball);
}

public sealed class BallSetAny : BallSet
{
    public override bool IsBallFromSet(Ball ball) => true;
}

public sealed class BallSetByNumber : BallSet
{
    [Field] private int[] numbers = [];

    /// <summary>
    /// IndexOf gives -1 for a missing number and 0 for the first entry, so 0 is a match too.
    /// </summary>
    public override bool IsBallFromSet(Ball ball) => Array.IndexOf(numbers, ball.Number) >= 0;
}

public sealed class BallSetByType : BallSet
{
    [Field] private BallType[] types = [];

    public override bool IsBallFromSet(Ball ball) => Array.IndexOf(types, ball.Type) >= 0;
}

public sealed class BallSetSpecific : BallSet
{
    [Field] private BallType ballType;
    [Field] private int number;

    public override bool IsBallFromSet(Ball ball) => ball.Type == ballType && ball.Number == number;
}
