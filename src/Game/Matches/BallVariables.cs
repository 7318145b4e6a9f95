using Game.Physics;
using Game.Variables;
using Game.Variables.History;
using Game.Variables.Registration;

namespace Game.Matches;

public sealed class BallVariable : Variable<Ball>;

/// <summary>A set of balls. Undo puts back the balls themselves, not only the set.</summary>
public sealed class BallVariables : ArrayVariable<Ball>
{
    public BallVariablesHistoryElement History => (BallVariablesHistoryElement)GetHistoryElement();

    public override IHistoryElement GetHistoryElement() => historyElement ??= new BallVariablesHistoryElement(this);
}

/// <summary>Sets of balls in an order.</summary>
public sealed class BallVariablesArrayVariable : ArrayVariable<BallVariables>
{
    public override IHistoryElement GetHistoryElement() => historyElement ??= new BallVariablesArrayVariableHistoryElement(this);
}

public sealed class RegisterBallVariable : RegisterComponentVariable<Ball, BallVariable>;

public sealed class RegisterBallsVariable : RegisterArrayVariable<Ball, BallVariables>;
