/*
 * Makes concrete variables out of Variable<T> for plain values. Those with undo override
 * GetHistoryElement; the others inherit the version that logs an error and returns null.
 */
using System.Numerics;
using Game.Variables.History;

namespace Game.Variables;

public class BoolVariable : Variable<bool>
{
    /// <summary>
    /// Built on the first request and then kept, so all callers share one stack of mementos.
    /// </summary>
    public override IHistoryElement GetHistoryElement() => historyElement ??= new BoolVariableHistoryElement(this);
}

public class IntVariable : Variable<int>
{
    public override IHistoryElement GetHistoryElement() => historyElement ??= new IntVariableHistoryElement(this);
}

public class LongVariable : Variable<long>
{
    public override IHistoryElement GetHistoryElement() => historyElement ??= new LongVariableHistoryElement(this);
}

public class FloatVariable : Variable<float>
{
    public override IHistoryElement GetHistoryElement() => historyElement ??= new FloatVariableHistoryElement(this);
}

public class DoubleVariable : Variable<double>;

public class StringVariable : Variable<string>
{
    /// <summary>Empty unless content says otherwise.</summary>
    public override string InitialValue => base.InitialValue ?? "";
}

public class TimeSpanVariable : Variable<TimeSpan>;

public class Vector2Variable : Variable<Vector2>
{
    /// <summary>
    /// One decimal each: (1.26, 3) gives "(1.3, 3.0)" where the current culture writes a decimal
    /// point.
    /// </summary>
    public override string ValuesAsString() => $"({Value.X:F1}, {Value.Y:F1})";
}
