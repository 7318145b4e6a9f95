using System.Reflection;

namespace Game.Configuration;

/// <summary>A table class with its schema.</summary>
public sealed record TableRuntimeInfo(Type TableType, TableSchemaAttribute Schema)
{
    private static readonly Lazy<IReadOnlyList<Type>> all = new(static () =>
        [.. typeof(TableRuntimeInfo).Assembly.GetTypes().Where(IsTable)]);

    /// <summary>Every table class of the game, in the order in which the tables are published.</summary>
    public static IReadOnlyList<Type> AllTables => all.Value;

    public static bool IsTable(Type type) => type.IsDefined(typeof(TableSchemaAttribute), false);

    /// <summary>The info of a table class, or null for any other class.</summary>
    public static TableRuntimeInfo GetTableRuntimeFromType(Type type) =>
        type.GetCustomAttribute<TableSchemaAttribute>() is { } schema ? new(type, schema) : null;

    /// <summary>The tables whose rows this table's rows refer to.</summary>
    public IEnumerable<Type> GetTableDependencies() =>
        Column.Of(Schema.EntityType).Where(column => column.ForeignKey != null).Select(column => column.ForeignKey.Table).Distinct();

    public bool Equals(TableRuntimeInfo other) => other?.TableType == TableType;
    public override int GetHashCode() => TableType.GetHashCode();
}
