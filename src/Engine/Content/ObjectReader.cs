using System.Reflection;
using Engine.Objects;

namespace Engine.Content;

/// <summary>
/// Builds scene objects from content. Lower-case keys place an object, a capitalised one is a component, "use" starts
/// from another template and "#Name" changes an object inside it.
/// </summary>
/// <param name="isTemplate">Whether the objects are patterns for copies.</param>
/// <param name="mustBeFlawless">Whether a mistake ends the reading with a <see cref="ContentException"/>. Otherwise it is told, and the rest is read.</param>
internal sealed class ObjectReader(bool isTemplate, bool mustBeFlawless)
{
    private readonly List<SceneObject> roots = [], begun = [];
    private readonly List<(Component Component, ContentNode Node)> unfilled = [];
    private readonly List<(SceneObject Owner, string Key, ContentNode Node)> unplaced = [];
    private readonly ContentReader reader = new();

    /// <summary>What was built so far.</summary>
    public IReadOnlyList<SceneObject> Roots => roots;

    /// <summary>Makes the objects and their components; <see cref="Fill"/> then fills them, when all can be referred to.</summary>
    public SceneObject Build(ContentNode node, string defaultName)
    {
        SceneObject root = BuildObject(node, null, defaultName);
        roots.Add(root);
        return root;
    }

    public void Fill()
    {
        // Anchors come first, whatever the order in the file: sizes and positions are counted from them.
        foreach ((SceneObject owner, string key, ContentNode node) in unplaced.OrderBy(static entry => entry.Key != "anchor"))
            if (!owner.Transform.ReadPlacement(key, node, reader)) reader.Report(node, $"An object has no \"{key}\".{Spelling.Hint(key, objectKeys)}");
        foreach ((Component component, ContentNode node) in unfilled)
        {
            reader.SetScope(component.SceneObject, roots);
            if (component is Behaviour behaviour && node["enabled"] is { } enabled) behaviour.SetDormantEnabled(enabled.Flag);
            reader.Fill(component, node, "enabled", "style");
        }
        reader.TellMistakes(mustBeFlawless);
    }

    /// <summary>Reads a part of the objects. If it cannot be read, the others still can, unless all must be flawless.</summary>
    public void Try(Action read)
    {
        if (mustBeFlawless) read();
        else ContentMistakes.Collect(read);
    }

    /// <summary>Takes back what was built.</summary>
    public void Discard()
    {
        foreach (SceneObject root in begun) EngineObject.DestroyNow(root);
    }

    private static readonly string[] objectKeys =
        ["name", "use", "active", "tag", "layer", "children", "position", "rotation", "scale", "size", "anchor", "pivot", "edges"];

    private SceneObject BuildObject(ContentNode node, SceneObject parent, string defaultName)
    {
        if (node.Kind != NodeKind.Record) throw new ContentException($"{node.Place}: an object is a record {{ … }}.");
        string name = node["name"]?.Text ?? defaultName;
        SceneObject built = node["use"] is { } use ? CopyUsed(use) : SceneObject.CreateDormant(name, CreateTransform(node, parent), isTemplate);
        built.Name = name ?? node["use"]?.Text ?? "Object";
        if (parent is null) begun.Add(built);
        else parent.Transform.Link(built.Transform);
        Change(built, node);
        return built;
    }

    private SceneObject CopyUsed(ContentNode use)
    {
        SceneObject used = Templates.Find(use.Text)
            ?? throw new ContentException($"{use.Place}: there is no template \"{use.Text}\".{Spelling.Hint(use.Text, Templates.Names)}");
        if (Templates.IsInMaking(use.Text))
            throw new ContentException($"{use.Place}: \"{use.Text}\" cannot be used here, as one of its own fields leads here.");
        return Copier.CopyDormant(used, isTemplate);
    }

    /// <summary>Applies what a record says to an object that stands.</summary>
    private void Change(SceneObject changed, ContentNode node)
    {
        foreach ((string key, ContentNode value) in node.Members)
        {
            switch (key)
            {
                case "name" or "use":
                    break;
                case "active":
                    changed.SetDormantActive(value.Flag);
                    break;
                case "tag":
                    changed.Tag = value.Text;
                    break;
                case "layer":
                    changed.Layer = Layers.Find(value.Text);
                    break;
                case "children":
                    foreach (ContentNode child in value.Items) Try(() => BuildObject(child, changed, null));
                    break;
                case ['#', ..]:
                    Transform inner = changed.Transform.FindDeep(key[1..]);
                    if (inner is null) reader.Report(value, $"\"{changed.Name}\" has no object \"{key[1..]}\" inside.");
                    else Change(inner.SceneObject, value);
                    break;
                case [>= 'A' and <= 'Z', ..]:
                    AddOrChangeComponent(changed, key, value);
                    break;
                default:
                    unplaced.Add((changed, key, value));
                    break;
            }
        }
    }

    private void AddOrChangeComponent(SceneObject owner, string key, ContentNode node)
    {
        Type type = FindComponent(key);
        if (type == null)
        {
            string nearest = TypeRegistry.Nearest(key, typeof(Component));
            reader.Report(node, $"There is no component \"{key}\"." + (nearest == null ? "" : $" Did you mean \"{nearest}\"?"));
            return;
        }
        Component component = key.Contains(' ') ? null : owner.Components.FirstOrDefault(other => other.GetType() == type);
        if (component is null)
        {
            component = (Component)Activator.CreateInstance(type, true);
            owner.Adopt(component);
        }
        if (node["style"] is { } named)
        {
            if (Styles.Find(named.Text) is { } style) unfilled.Add((component, style));
            else reader.Report(named, $"There is no style \"{named.Text}\".{Spelling.Hint(named.Text, Styles.Names)}");
        }
        unfilled.Add((component, node));
    }

    private static Transform CreateTransform(ContentNode node, SceneObject parent)
    {
        Type type = parent?.Transform.GetType() ?? typeof(Transform);
        foreach ((string key, _) in node.Members)
            if (key is [>= 'A' and <= 'Z', ..] && FindComponent(key) is { } component)
                type = typeof(Transform).IsAssignableFrom(component) ? component : component.GetCustomAttribute<StandsOnAttribute>(true)?.Transform ?? type;
        return (Transform)Activator.CreateInstance(type, true);
    }

    /// <summary>The type behind a key; what follows a blank only tells two of a kind apart.</summary>
    private static Type FindComponent(string key) => TypeRegistry.Find<Component>(key.Split(' ')[0]);
}
