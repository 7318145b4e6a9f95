/*
 * Holds the conditions by which DataNode.Resolve chooses: it passes the value read from the game
 * to the Check of one entry after another and takes the first that accepts it. No condition
 * converts the value, so an int 5 fails a float range from 0 to 10.
 */
using System.Runtime.Serialization;

namespace Game.Promotions.Data;

/// <summary>A condition on a value of the game. One of another type never meets it; ranges include both their ends.</summary>
[Fields, DataContract]
public abstract class UserPropertyInfo
{
    public abstract bool Check(object value);
}

[Fields, DataContract]
public sealed class BoolUserPropertyInfo : UserPropertyInfo
{
    [Field, DataMember] public bool Expected { get; init; }

    public override bool Check(object value) => value is bool flag && flag == Expected;
}

[Fields, DataContract]
public sealed class StringUserPropertyInfo : UserPropertyInfo
{
    [Field, DataMember] public string Expected { get; init; }

    /// <summary>
    /// Compares exactly, with case: Gold doesn't meet gold.
    /// </summary>
    public override bool Check(object value) => Equals(value, Expected);
}

[Fields, DataContract]
public sealed class IntUserPropertyInfo : UserPropertyInfo
{
    [Field, DataMember] public int Min { get; init; }
    [Field, DataMember] public int Max { get; init; }

    /// <summary>
    /// With Min above Max, no number fits.
    /// </summary>
    public override bool Check(object value) => value is int number && Min <= number && number <= Max;
}

/// <summary>Compares to two decimals.</summary>
[Fields, DataContract]
public sealed class FloatUserPropertyInfo : UserPropertyInfo
{
    [Field, DataMember] public float Min { get; init; }
    [Field, DataMember] public float Max { get; init; }

    public override bool Check(object value) => value is float number && Hundredths(Min) <= Hundredths(number) && Hundredths(number) <= Hundredths(Max);

    /// <summary>
    /// Rounding the ends and the value alike forgives small float errors: with a Max of 1.5, 1.504
    /// becomes 150 and passes, while 1.506 becomes 151 and fails.
    /// </summary>
    private static float Hundredths(float number) => MathF.Round(number * 100);
}

[Fields, DataContract]
public sealed class DateTimeUserPropertyInfo : UserPropertyInfo
{
    [Field, DataMember] public long StartDate { get; init; }
    [Field, DataMember] public long EndDate { get; init; }

    public override bool Check(object value) =>
        value is DateTime date && PromoClock.SecondsOf(date) is var seconds && StartDate <= seconds && seconds <= EndDate;
}
