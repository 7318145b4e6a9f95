namespace Game.Configuration.ABTests;

/// <summary>What one A/B test does to one column of one row: a value for each group of players.</summary>
public sealed record TestData(
    string TestName,
    string ColumnName,
    IReadOnlyDictionary<string, object> GroupValues,
    IReadOnlyDictionary<string, object> PK,
    ITable Table)
{
    /// <summary>File and line, for messages.</summary>
    public string Place { get; init; }
}
