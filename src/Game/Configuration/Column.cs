using System.Reflection;

namespace Game.Configuration;

/// <summary>Gives a property the name its column has in the file, where that isn't its own in camel case.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class ColumnAttribute(string name) : Attribute
{
    public string Name => name;
}

/// <summary>Marks the column, or the columns, that tell the rows of a table apart.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class PrimaryKeyAttribute : Attribute;

/// <summary>Marks a column that rows may leave out.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class OptionalValueAttribute : Attribute;

/// <summary>Marks a column that names a row of another table by its key, or by another column that is given. An empty text names none.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class ForeignKeyAttribute(Type table, string column = null) : Attribute
{
    public Type Table => table;
    public string Column => column;
}

/// <summary>One column of a table: a property of its row class that can be set.</summary>
public sealed class Column
{
    private readonly FieldInfo storage;
    private readonly bool useConstructor;

    private Column(PropertyInfo property)
    {
        Name = NameOf(property);
        ForeignKey = property.GetCustomAttribute<ForeignKeyAttribute>();
        IsKey = property.IsDefined(typeof(PrimaryKeyAttribute));
        IsOptional = property.IsDefined(typeof(OptionalValueAttribute));
        // Written to directly: calling some 200 setters for the first time would cost more than reading all the files.
        storage = property.DeclaringType.GetField($"<{property.Name}>k__BackingField", BindingFlags.Instance | BindingFlags.NonPublic);
        useConstructor = property.IsDefined(typeof(UseConstructorAttribute));
    }

    public string Name { get; }
    /// <summary>Which rows of another table this column's values name, or null.</summary>
    public ForeignKeyAttribute ForeignKey { get; }
    public bool IsKey { get; }
    public bool IsOptional { get; }

    public static Column[] Of(Type entityType) =>
        [.. Properties(entityType).Select(property => new Column(property))];

    /// <summary>The column of that exact name, or null.</summary>
    public static Column Find(Type entityType, string name) =>
        Properties(entityType).FirstOrDefault(property => NameOf(property) == name) is { } found ? new Column(found) : null;

    public object Read(object row) => storage.GetValue(row);

    /// <summary>Converts a value to the column's type and stores it in the row.</summary>
    public void Write(object row, object value) => storage.SetValue(row, ValueConvertor.Convert(value, storage.FieldType, useConstructor));

    private static IEnumerable<PropertyInfo> Properties(Type entityType) =>
        entityType.GetProperties(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic).Where(property => property.CanWrite);

    private static string NameOf(PropertyInfo property) =>
        property.GetCustomAttribute<ColumnAttribute>()?.Name ?? char.ToLowerInvariant(property.Name[0]) + property.Name[1..];
}
