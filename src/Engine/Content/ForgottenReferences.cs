using System.Collections;
using Engine.Objects;

namespace Engine.Content;

/// <summary>
/// Finds the references that content left empty although their field is not <see cref="FieldAttribute.Optional"/>, and the
/// lists that lack items.
/// </summary>
public static class ForgottenReferences
{
    /// <summary>Their names, such as "Popup.stateIdentifier", in an asset or a part of one.</summary>
    public static IEnumerable<string> In(object owner) => Below(owner, owner.GetType().Name);

    /// <summary>Their names, such as "Main: PushButton.sound", in an object and all below it.</summary>
    public static IEnumerable<string> In(SceneObject root) =>
        root.GetComponentsInChildren<Component>(includeInactive: true).SelectMany(static part => Below(part, $"{part.Name}: {part.GetType().Name}"));

    private static IEnumerable<string> Below(object owner, string path) =>
        FieldModel.Of(owner.GetType()).Fields.SelectMany(field => field.IsTooShort(field.Get(owner))
            ? [$"{path}.{field.Name}"]
            : Check(field.Get(owner), field.Type, field.IsOptional, $"{path}.{field.Name}"));

    private static IEnumerable<string> Check(object value, Type type, bool isOptional, string path) => value switch
    {
        null => !isOptional && IsReference(type) ? [path] : [],
        DataAsset { Name: "" } inner => Below(inner, path),
        EngineObject => [],
        IList items => items.Cast<object>().SelectMany((item, index) => Check(item, ItemType(type), isOptional, $"{path}[{index}]")),
        IDictionary map => map.Values.Cast<object>().SelectMany(item => Check(item, ItemType(type), isOptional, path)),
        _ => Below(value, path),
    };

    private static bool IsReference(Type type) => type.IsInterface || typeof(EngineObject).IsAssignableFrom(type);

    private static Type ItemType(Type collection) => collection.GetElementType() ?? collection.GetGenericArguments().LastOrDefault() ?? typeof(object);
}
