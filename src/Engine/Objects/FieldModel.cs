/*
 * Finds by reflection the members marked with FieldAttribute, so that fields and properties can be
 * read and written alike. Of builds a type's model on first request and keeps it in a table shared
 * by the whole process. Each AuthoredField wraps either a field or a property, with the settings
 * of its mark copied out and one verdict worked out beforehand: whether a copy may share its
 * value.
 */
using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;

namespace Engine.Objects;

/// <summary>The authored fields of one type, base types first.</summary>
internal sealed class FieldModel
{
    private static readonly ConcurrentDictionary<Type, FieldModel> models = new();

    public readonly AuthoredField[] Fields;

    private FieldModel(Type type)
    {
        const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        List<AuthoredField> fields = [];
        Stack<Type> lineage = new();
        // Goes level by level because reflection on a derived type leaves out the private fields
        // of its bases. The stack reverses the order: filled with C, B, A, it is read as A, B, C.
        for (Type level = type; level != null && level != typeof(object); level = level.BaseType) lineage.Push(level);
        foreach (Type level in lineage)
        {
            foreach (FieldInfo field in level.GetFields(own))
                if (field.GetCustomAttribute<FieldAttribute>() is { } mark) fields.Add(new(field, mark));
            foreach (PropertyInfo property in level.GetProperties(own))
                if (property.GetCustomAttribute<FieldAttribute>() is { } mark) fields.Add(new(property, mark));
        }
        Fields = [.. fields];
    }

    /// <summary>
    /// Threads that ask at once may each build a model, but GetOrAdd gives them all the stored one.
    /// </summary>
    public static FieldModel Of(Type type) => models.GetOrAdd(type, static type => new(type));

    /// <summary>
    /// Case counts. If a base and a derived type mark the same name, the base one is found.
    /// </summary>
    public AuthoredField Find(string name)
    {
        foreach (AuthoredField field in Fields)
            if (field.Name == name) return field;
        return null;
    }
}

/// <summary>One authored field or property.</summary>
internal sealed class AuthoredField
{
    private readonly FieldInfo field;
    private readonly PropertyInfo property;

    public readonly string Name;
    public readonly Type Type;
    public readonly bool Saved;
    public readonly bool IsOptional;
    public readonly int Least;
    /// <summary>Whether a copy can share the value as it is.</summary>
    public readonly bool IsPlain;

    public AuthoredField(FieldInfo field, FieldAttribute mark) : this((MemberInfo)field, field.FieldType, mark) => this.field = field;

    public AuthoredField(PropertyInfo property, FieldAttribute mark) : this(property, property.PropertyType, mark) => this.property = property;

    private AuthoredField(MemberInfo member, Type type, FieldAttribute mark)
    {
        Name = member.Name;
        Type = type;
        Saved = mark.Saved;
        IsOptional = mark.Optional;
        Least = mark.Least;
        IsPlain = IsShared(type);
    }

    public object Get(object owner) => field != null ? field.GetValue(owner) : property.GetValue(owner);

    /// <summary>Whether code would miss some of the items.</summary>
    public bool IsTooShort(object value) => Least > 0 && value is ICollection items && items.Count < Least;

    public void Set(object owner, object value)
    {
        if (field != null) field.SetValue(owner, value);
        else property.SetValue(owner, value);
    }

    /// <summary>
    /// The order of tests matters: a DataAsset is also an EngineObject, so it must be let through
    /// first. An interface or object says nothing about the value behind it and counts as not
    /// shared. A Vector3 passes; a list or an array does not.
    /// </summary>
    private static bool IsShared(Type type)
    {
        if (type.IsPrimitive || type.IsEnum || type == typeof(string)) return true;
        if (typeof(DataAsset).IsAssignableFrom(type)) return true;
        if (typeof(EngineObject).IsAssignableFrom(type) || type.IsInterface || type == typeof(object)) return false;
        if (typeof(IList).IsAssignableFrom(type) || typeof(IDictionary).IsAssignableFrom(type)) return false;
        return !type.IsDefined(typeof(FieldsAttribute), true);
    }
}
