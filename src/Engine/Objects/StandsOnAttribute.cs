namespace Engine.Objects;

/// <summary>Says which kind of transform an object with this component needs.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class StandsOnAttribute(Type transform) : Attribute
{
    public Type Transform { get; } = transform;
}
