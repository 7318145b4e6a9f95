using Engine.Objects;
using Engine.Running;

namespace Engine.Content;

/// <summary>Patterns of scene objects, from content/templates. Each is built when it is first asked for.</summary>
public static class Templates
{
    private sealed class State
    {
        public readonly Dictionary<string, string> Paths = [];
        /// <summary>The paths of templates that a release has in another folder, for when those are of no use.</summary>
        public readonly Dictionary<string, string> FormerPaths = [];
        public readonly Dictionary<string, SceneObject> Built = [];
        public readonly HashSet<string> InMaking = [];
        /// <summary>The names of templates from before the newest content, which assets may still refer to.</summary>
        public readonly Dictionary<SceneObject, string> Outdated = [];

        public State()
        {
            foreach (string path in ContentFiles.List("templates/", ".json"))
            {
                string name = Path.GetFileNameWithoutExtension(path);
                if (Paths.TryAdd(name, path)) continue;
                string other = Paths[name];
                if (ContentFiles.IsReleased(path)) (Paths[name], FormerPaths[name]) = (path, other);
                else if (ContentFiles.IsReleased(other)) FormerPaths[name] = path;
                else ContentMistakes.Add([$"{path}: there already is a template \"{name}\", {other}."]);
            }
        }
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

    /// <summary>Has one template built again when it is next needed.</summary>
    internal static void Release(string name) => state.Value.Built.Remove(name);

    /// <summary>Has every template built again when it is next needed.</summary>
    internal static void Renew()
    {
        State former = state.Value, next = new();
        foreach ((SceneObject template, string name) in former.Outdated) next.Outdated[template] = name;
        foreach ((string name, SceneObject template) in former.Built) next.Outdated[template] = name;
        state.Value = next;
    }

    /// <summary>What stands in this template's place since new content came; mostly the template itself.</summary>
    internal static T Newest<T>(T template) where T : EngineObject
    {
        if (state.Value.Outdated.Count == 0) return template;
        SceneObject root = template as SceneObject ?? (template as Component)?.SceneObject;
        return root is not null && state.Value.Outdated.TryGetValue(root, out string name) && Find(name, template.GetType()) is T newest ? newest : template;
    }

    internal static SceneObject Find(string name)
    {
        State all = state.Value;
        if (all.Built.TryGetValue(name, out SceneObject template)) return template;
        if (!all.Paths.TryGetValue(name, out string path)) return null;
        if (!all.InMaking.Add(name)) throw new ContentException($"{path}: the template \"{name}\" uses itself.");
        ContentMistakes.Collect(() => template = ContentFiles.Make(path, (file, mustBeFlawless) =>
        {
            all.Built.Remove(name);
            SceneObject read = Build(ContentNode.Parse(path, file), name, mustBeFlawless, built => all.Built[name] = built);
            if (mustBeFlawless && FindForgotten(read, path) is { } forgotten) throw new ContentException($"{path}: {forgotten} is empty.");
            return read;
        }));
        all.InMaking.Remove(name);
        if (template is not null || !all.FormerPaths.Remove(name, out string former)) return template;
        all.Paths[name] = former;
        return Find(name);
    }

    /// <summary>Whether a template still lacks some of its fields.</summary>
    internal static bool IsInMaking(string name) => state.Value.InMaking.Contains(name);

    /// <summary>Builds a template that is a part of another file. Mistakes in it are told; too grave ones throw a <see cref="ContentException"/>.</summary>
    /// <param name="node">What it is made of.</param>
    /// <param name="name">What it is called.</param>
    /// <param name="mustBeFlawless">Whether any mistake throws.</param>
    public static SceneObject Build(ContentNode node, string name, bool mustBeFlawless = false) => Build(node, name, mustBeFlawless, null);

    internal static EngineObject Find(string name, Type type)
    {
        SceneObject template = Find(name);
        if (template is null || type == typeof(SceneObject)) return template;
        foreach (Component component in template.Components)
            if (type.IsInstanceOfType(component)) return component;
        return null;
    }

    /// <summary>A reference that a release's template lacks and the former one has. Many leave some to those who use them.</summary>
    private static string FindForgotten(SceneObject template, string path)
    {
        string[] forgotten = [.. ForgottenReferences.In(template)];
        return forgotten.Length == 0 ? null : forgotten.Except(ForgottenReferences.In(Build(ContentFiles.ParseFormer(path), template.Name))).FirstOrDefault();
    }

    /// <param name="node">What it is made of.</param>
    /// <param name="name">What it is called.</param>
    /// <param name="mustBeFlawless">Whether a mistake throws a <see cref="ContentException"/>.</param>
    /// <param name="onBuilt">Told before fields are filled, which may refer to the template itself.</param>
    private static SceneObject Build(ContentNode node, string name, bool mustBeFlawless, Action<SceneObject> onBuilt)
    {
        ObjectReader reader = new(isTemplate: true, mustBeFlawless);
        SceneObject template = reader.Build(node, name);
        onBuilt?.Invoke(template);
        reader.Fill();
        return template;
    }
}
