namespace Engine.Objects;

/// <summary>
/// Marks a field (or property) that content may fill, by its exact name. Copies of a template take it over,
/// and it is part of an asset's saved form unless <see cref="Saved"/> is false.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class FieldAttribute : Attribute
{
    public bool Saved { get; init; } = true;

    /// <summary>Whether content may leave this reference empty. Any other empty one fails the content test.</summary>
    public bool Optional { get; init; }

    /// <summary>How many items code takes from this list by their place. Content must not give fewer.</summary>
    public int Least { get; init; }
}

/// <summary>Marks a plain class or struct whose own <see cref="FieldAttribute"/> members nest inside other objects.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct)]
public sealed class FieldsAttribute : Attribute;

/// <summary>Told when an object's fields are about to be written out or have just been read.</summary>
public interface IFieldListener
{
    void BeforeFieldsWritten() { }
    void AfterFieldsRead() { }
}
