/*
 * Copies in two passes that share a map from each original to its twin. Build creates the whole
 * tree of dormant objects and fills the map; only then does Fill copy the fields, so a reference
 * to any object in the tree finds its twin, wherever it stands. Copy goes on to link, place and
 * enter the result into a scene, while CopyDormant stops after the fields.
 */
using System.Collections;
using System.Numerics;

namespace Engine.Objects;

/// <summary>
/// Copies hierarchies. A copy takes over placement and authored fields only; references within the template
/// point into the copy, all others stay as they are.
/// </summary>
internal static class Copier
{
    public static T Copy<T>(T template, Transform parent, bool keepWorldPlacement, Vector3? position, Quaternion? rotation) where T : EngineObject
    {
        if (template == null) throw new ArgumentNullException(nameof(template), $"There is no {typeof(T).Name} to copy.");
        if (template is DataAsset asset) return (T)(EngineObject)DataAsset.Copy(asset);
        // Must come before Build, as the map is keyed by the objects really copied and the result
        // is looked up by this template.
        template = Content.Templates.Newest(template);
        // Given a component, the whole object it sits on is copied with its children, and the
        // component's own twin is returned.
        SceneObject original = template as SceneObject ?? (template as Component).SceneObject;

        Dictionary<EngineObject, EngineObject> twins = [];
        SceneObject copy = Build(original, false, twins);
        copy.Name = original.Name + "(Clone)";
        Fill(twins);

        if (parent != null) parent.Link(copy.Transform);
        if (keepWorldPlacement && parent != null) PlaceInWorld(copy.Transform, original.Transform);
        // An explicit rotation or position overrides the kept world placement, and is set after
        // linking because the parent affects it.
        if (rotation is { } turned) copy.Transform.Rotation = turned;
        if (position is { } place) copy.Transform.Position = place;
        Enter(copy, parent);
        return (T)twins[template];
    }

    /// <summary>Copies a template into something that is still being built.</summary>
    public static SceneObject CopyDormant(SceneObject template, bool asTemplate)
    {
        Dictionary<EngineObject, EngineObject> twins = [];
        SceneObject copy = Build(template, asTemplate, twins);
        Fill(twins);
        return copy;
    }

    /// <summary>Copies the authored fields of one object to another of the same type.</summary>
    public static void CopyFields(object from, object to, Dictionary<EngineObject, EngineObject> twins)
    {
        foreach (AuthoredField field in FieldModel.Of(from.GetType()).Fields)
        {
            object value = field.Get(from);
            field.Set(to, field.IsPlain ? value : CopyValue(value, twins));
        }
        // Called once this object's own fields are set; objects it refers to may still be waiting
        // for theirs.
        if (to is IFieldListener listener) listener.AfterFieldsRead();
    }

    private static SceneObject Build(SceneObject original, bool asTemplate, Dictionary<EngineObject, EngineObject> twins)
    {
        Transform place = (Transform)Activator.CreateInstance(original.Transform.GetType(), true);
        SceneObject copy = SceneObject.CreateDormant(original.Name, place, asTemplate);
        copy.Tag = original.Tag;
        copy.Layer = original.Layer;
        copy.SetDormantActive(original.IsActive);
        twins[original] = copy;
        twins[original.Transform] = place;
        place.CopyPlacement(original.Transform);
        foreach (Component component in original.Components)
        {
            // The transform's twin was made above, since the scene object is created around it.
            if (component is Transform) continue;
            Component twin = (Component)Activator.CreateInstance(component.GetType(), true);
            // Sets the bare flag, without turning anything on or off; a new behaviour starts
            // enabled, so only false needs carrying over.
            if (component is Behaviour { Enabled: false }) ((Behaviour)twin).SetDormantEnabled(false);
            copy.Adopt(twin);
            twins[component] = twin;
        }
        foreach (Transform child in original.Transform.Children) place.Link(Build(child.SceneObject, asTemplate, twins).Transform);
        return copy;
    }

    private static void Fill(Dictionary<EngineObject, EngineObject> twins)
    {
        foreach ((EngineObject original, EngineObject copy) in twins)
            if (original is Component) CopyFields(original, copy, twins);
    }

    private static void PlaceInWorld(Transform copy, Transform original)
    {
        copy.Rotation = original.Rotation;
        copy.Position = original.Position;
    }

    private static void Enter(SceneObject copy, Transform parent)
    {
        if (parent != null && parent.SceneObject.IsTemplate) throw new InvalidOperationException($"{parent.Name} is a template and cannot hold {copy.Name}.");
        Scenes.Scene scene = parent != null ? parent.SceneObject.Scene : Scenes.SceneManager.ActiveScene;
        // Only a root is added to the scene itself; a child belongs to it through its parent.
        if (parent == null) scene.Add(copy);
        copy.Transform.EnterScene(scene);
        copy.Transform.MarkChanged();
        copy.Refresh();
    }

    /// <summary>
    /// Copies containers deeply but keeps references to engine objects outside the map. For
    /// example, an AuthoredEvent gets its own list of calls, and a call whose target lies in the
    /// template points at the twin, while listeners added by code are not fields and stay behind.
    /// </summary>
    private static object CopyValue(object value, Dictionary<EngineObject, EngineObject> twins)
    {
        switch (value)
        {
            case null:
                return null;
            case EngineObject reference:
                return twins != null && twins.TryGetValue(reference, out EngineObject twin) ? twin : reference;
            // Arrays must be caught before IList, which they also implement, because their Add
            // throws.
            case Array array:
                Array arrayCopy = (Array)array.Clone();
                for (int i = 0; i < array.Length; i++) arrayCopy.SetValue(CopyValue(array.GetValue(i), twins), i);
                return arrayCopy;
            case IList list:
                IList listCopy = (IList)Activator.CreateInstance(value.GetType());
                foreach (object item in list) listCopy.Add(CopyValue(item, twins));
                return listCopy;
            case IDictionary map:
                IDictionary mapCopy = (IDictionary)Activator.CreateInstance(value.GetType());
                // Keys are taken over as they are; only values are copied.
                foreach (DictionaryEntry entry in map) mapCopy[entry.Key] = CopyValue(entry.Value, twins);
                return mapCopy;
        }
        // A value whose type is not marked with Fields is handed on as it is, so a class instance
        // is then shared by original and copy.
        if (!value.GetType().IsDefined(typeof(FieldsAttribute), true)) return value;
        object copy = Activator.CreateInstance(value.GetType(), true);
        CopyFields(value, copy, twins);
        return copy;
    }
}
