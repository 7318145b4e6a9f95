using Engine.Objects;
using Engine.Running;

namespace Engine.Content;

/// <summary>Patterns of scene objects, from content/templates. Each is built when it is first asked for.</summary>
public static class Templates
{
    private sealed class State
    {
        public readonly Dictionary<string, string> Paths = ContentFiles.List("templates/", ".json")
            .ToDictionary(static path => Path.GetFileNameWithoutExtension(path), static path => path);
        public readonly Dictionary<string, SceneObject> Built = [];
    }

    private static readonly PerRun<State> state = new(static () => new State());

    public static IEnumerable<string> Names => state.Value.Paths.Keys;

    /// <summary>The template with this name. If there is none, that is an error in the log and an empty answer.</summary>
    public static SceneObject Get(string name)
    {
        SceneObject template = Find(name);
        if (template == null) Log.Error($"There is no template \"{name}\".{Spelling.Hint(name, Names)}");
        return template;
    }

    internal static SceneObject Find(string name)
    {
        State all = state.Value;
        if (all.Built.TryGetValue(name, out SceneObject template)) return template;
        if (!all.Paths.TryGetValue(name, out string path)) return null;
        try
        {
            ObjectReader reader = new(isTemplate: true);
            ContentNode node = ContentNode.Parse(path, ContentFiles.ReadBytes(path));
            template = reader.Build(node, name);
            all.Built[name] = template;
            reader.Fill();
            return template;
        }
        catch (ContentException fault)
        {
            ContentMistakes.Add(fault.Message);
            return null;
        }
    }

    internal static EngineObject Find(string name, Type type)
    {
        SceneObject template = Find(name);
        if (template is null || type == typeof(SceneObject)) return template;
        foreach (Component component in template.Components)
            if (type.IsInstanceOfType(component)) return component;
        return null;
    }
}
