using System.Reflection;
using Engine.Objects;
using Engine.Running;

namespace Engine.Content;

/// <summary>
/// The types that content may name, by their short names: assets, components and classes marked with
/// <see cref="FieldsAttribute"/> of the program's own assemblies, and nothing else.
/// </summary>
internal static class TypeRegistry
{
    private static readonly PerRun<Dictionary<string, Type>> types = new(static () => Read(Run.Assemblies));

    /// <summary>The type with this name that fits where <typeparamref name="T"/> is expected, or null.</summary>
    public static Type Find<T>(string name) => Find(name, typeof(T));

    public static Type Find(string name, Type expected) =>
        types.Value.TryGetValue(name, out Type type) && expected.IsAssignableFrom(type) ? type : null;

    /// <summary>The known name that looks most like a wrong one, for messages.</summary>
    internal static string Nearest(string name, Type expected) =>
        Spelling.Nearest(name, types.Value.Where(entry => expected.IsAssignableFrom(entry.Value)).Select(static entry => entry.Key));

    /// <summary>Finds the fields of every type, on whichever thread calls.</summary>
    internal static void WarmUp()
    {
        foreach (Type type in types.Value.Values) FieldModel.Of(type);
    }

    private static Dictionary<string, Type> Read(IEnumerable<Assembly> assemblies)
    {
        Dictionary<string, Type> found = [];
        foreach (Assembly assembly in assemblies)
            foreach (Type type in assembly.GetTypes())
            {
                if (!IsContent(type)) continue;
                if (!found.TryAdd(type.Name, type)) Log.Error($"Content cannot tell {type.FullName} from {found[type.Name].FullName}: give one another name.");
            }
        return found;
    }

    private static bool IsContent(Type type) =>
        !type.IsAbstract && !type.IsGenericTypeDefinition && (typeof(EngineObject).IsAssignableFrom(type) || type.IsDefined(typeof(FieldsAttribute), false));
}
