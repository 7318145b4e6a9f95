namespace Game.Configuration;

/// <summary>Makes a class a configuration table, and names it and its data file.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class TableSchemaAttribute(string tableName, Type entityType, string schemaVersion = "0.5.0") : Attribute
{
    public string TableName => tableName;
    public Type EntityType => entityType;
    /// <summary>The data file's name, without its extension.</summary>
    public string FileName { get; } = "table_" + tableName;
    public Version SchemaVersion { get; } = Version.Parse(schemaVersion);
}

/// <summary>The table layouts that this program can read.</summary>
public static class SchemaVersionManager
{
    private static readonly Version oldest = new(0, 4, 0);
    private static readonly Version newest = new(0, 5, 0);

    public static bool IsCompatibleVersion(Version version) => version >= oldest && version <= newest;
}
