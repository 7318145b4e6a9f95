using System.Reflection;
using Engine.Running;
using Engine.Scenes;

namespace Engine.Objects;

/// <summary>A thing in a scene: a name, a place and an ordered set of components.</summary>
public sealed class SceneObject : EngineObject
{
    private readonly List<Component> components = [];
    private bool isActive = true;

    /// <summary>Makes an active, empty object in the active scene.</summary>
    public SceneObject(string name = "New Object") : this(name, new Transform(), false)
    {
        IsActiveInHierarchy = true;
        SceneManager.ActiveScene.Add(this);
    }

    private SceneObject(string name, Transform transform, bool isTemplate)
    {
        Name = name;
        IsTemplate = isTemplate;
        Transform = transform;
        Adopt(transform);
        if (!isTemplate) Loaded.Add(this);
    }

    /// <summary>Makes an active object with a transform of another kind, such as an interface rectangle.</summary>
    public static SceneObject CreateWith<T>(string name, Transform parent = null) where T : Transform, new()
    {
        SceneObject created = CreateDormant(name, new T(), false);
        created.Transform.SetParent(parent, false);
        created.Refresh();
        return created;
    }

    /// <summary>Makes an object that stands in no scene yet and whose components sleep until <see cref="Refresh"/>.</summary>
    internal static SceneObject CreateDormant(string name, Transform transform, bool isTemplate) => new(name, transform, isTemplate);

    public Transform Transform { get; }
    public string Tag { get; set; } = "";
    public int Layer { get; set; }
    /// <summary>The scene it lives in; empty for a template.</summary>
    public Scene Scene { get; internal set; }
    /// <summary>Whether this is a pattern for copies, which never comes to life itself.</summary>
    public bool IsTemplate { get; }
    /// <summary>The object's own flag.</summary>
    public bool IsActive => isActive;
    /// <summary>Whether the object and all above it are active.</summary>
    public bool IsActiveInHierarchy { get; private set; }
    public IReadOnlyList<Component> Components => components;

    public void SetActive(bool active)
    {
        if (isActive == active) return;
        isActive = active;
        if (!IsTemplate) Refresh();
    }

    public T AddComponent<T>() where T : Component => (T)AddComponent(typeof(T));

    public Component AddComponent(Type type)
    {
        Component component = (Component)Activator.CreateInstance(type, true);
        Adopt(component);
        if (component is Behaviour behaviour && IsActiveInHierarchy)
        {
            behaviour.InitializeOnce();
            if (behaviour != null && IsActiveInHierarchy) behaviour.TurnOn();
        }
        return component;
    }

    /// <summary>The first component of a class or interface, or null.</summary>
    public T GetComponent<T>() where T : class
    {
        foreach (Component component in components)
            if (component is T found && component != null) return found;
        return null;
    }

    public List<T> GetComponents<T>() where T : class
    {
        List<T> found = [];
        Collect(found);
        return found;
    }

    /// <summary>Searches this object, then upwards.</summary>
    public T GetComponentInParent<T>(bool includeInactive = false) where T : class
    {
        for (Transform level = Transform; level != null; level = level.Parent)
        {
            if (!includeInactive && !level.SceneObject.IsVisibleToSearch) continue;
            if (level.SceneObject.GetComponent<T>() is { } found) return found;
        }
        return null;
    }

    /// <summary>Searches this object, then everything below it, depth first.</summary>
    public T GetComponentInChildren<T>(bool includeInactive = false) where T : class
    {
        if (!includeInactive && !IsVisibleToSearch) return null;
        if (GetComponent<T>() is { } own) return own;
        foreach (Transform child in Transform.Children)
            if (child.SceneObject.GetComponentInChildren<T>(includeInactive) is { } found) return found;
        return null;
    }

    public List<T> GetComponentsInChildren<T>(bool includeInactive = false) where T : class
    {
        List<T> found = [];
        CollectBelow(found, includeInactive);
        return found;
    }

    /// <summary>Calls every method of this name and without arguments on the object's components. None is no error.</summary>
    public void SendMessage(string method)
    {
        foreach (Component component in components.ToArray())
        {
            MethodInfo target = component.GetType().GetMethod(method, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, []);
            if (target != null) Guard.Call(target.CreateDelegate<Action>(component));
        }
    }

    /// <summary>The oldest active object with a tag, or null.</summary>
    public static SceneObject FindWithTag(string tag) => Find(tag, static (candidate, wanted) => candidate.Tag == wanted);

    /// <summary>The oldest active object with a name, or null.</summary>
    public static SceneObject FindNamed(string name) => Find(name, static (candidate, wanted) => candidate.Name == wanted);

    public void MoveTo(Scene scene)
    {
        if (Transform.Parent != null) Transform.SetParent(null);
        Scene?.Remove(this);
        scene.Add(this);
    }

    /// <summary>Brings the hierarchy's active state and hooks in line with the flags.</summary>
    internal void Refresh()
    {
        bool active = isActive && (Transform.Parent is null || Transform.Parent.SceneObject.IsActiveInHierarchy);
        if (active == IsActiveInHierarchy) return;
        List<Behaviour> changed = [];
        Switch(active, changed);
        if (active) Wake(changed);
        else PutToSleep(changed);
    }

    /// <summary>Sets the own flag of an object that is still being built.</summary>
    internal void SetDormantActive(bool active) => isActive = active;

    internal void Adopt(Component component)
    {
        component.AttachTo(this);
        components.Add(component);
        if (!IsTemplate) Loaded.Add(component);
    }

    internal void Detach(Component component) => components.Remove(component);

    internal override void TearDown()
    {
        Retire();
        if (Transform.Parent is { } parent) parent.Disown(Transform);
        else Scene?.Remove(this);
        Bury();
    }

    private static SceneObject Find(string wanted, Func<SceneObject, string, bool> matches)
    {
        foreach (SceneObject candidate in Loaded.All<SceneObject>())
            if (candidate.IsActiveInHierarchy && matches(candidate, wanted)) return candidate;
        return null;
    }

    private bool IsVisibleToSearch => IsTemplate ? isActive : IsActiveInHierarchy;

    /// <summary>Wakes the objects of a new scene: all are initialised before the first is activated.</summary>
    internal static void WakeTogether(IReadOnlyList<SceneObject> roots)
    {
        List<Behaviour> sleepers = [];
        foreach (SceneObject root in roots)
            if (root.isActive) root.Switch(true, sleepers);
        Wake(sleepers);
    }

    private static void Wake(List<Behaviour> sleepers)
    {
        foreach (Behaviour behaviour in sleepers)
            if (behaviour != null && behaviour.SceneObject.IsActiveInHierarchy) behaviour.InitializeOnce();
        foreach (Behaviour behaviour in sleepers)
            if (behaviour != null && behaviour.SceneObject.IsActiveInHierarchy) behaviour.TurnOn();
    }

    private static void PutToSleep(List<Behaviour> changed)
    {
        foreach (Behaviour behaviour in changed)
        {
            // One of their hooks may have woken them again.
            if (behaviour.SceneObject.IsActiveInHierarchy) continue;
            behaviour.StopAllRoutines();
            behaviour.TurnOff();
        }
    }

    private void Switch(bool active, List<Behaviour> changed)
    {
        IsActiveInHierarchy = active;
        Transform.MarkChanged();
        Collect(changed);
        foreach (Transform child in Transform.Children)
        {
            SceneObject below = child.SceneObject;
            bool belowActive = active && below.isActive;
            if (belowActive != below.IsActiveInHierarchy) below.Switch(belowActive, changed);
        }
    }

    private void Retire()
    {
        foreach (Component component in components.ToArray()) component.Retire();
        foreach (Transform child in Transform.Children.ToArray()) child.SceneObject.Retire();
    }

    private void Bury()
    {
        for (int i = 0; i < Transform.ChildCount; i++) Transform.GetChild(i).SceneObject.Bury();
        for (int i = 0; i < components.Count; i++) components[i].Bury();
        IsActiveInHierarchy = false;
        MarkDestroyed();
    }

    private void Collect<T>(List<T> found) where T : class
    {
        foreach (Component component in components)
            if (component is T match && component != null) found.Add(match);
    }

    private void CollectBelow<T>(List<T> found, bool includeInactive) where T : class
    {
        if (!includeInactive && !IsVisibleToSearch) return;
        Collect(found);
        foreach (Transform child in Transform.Children) child.SceneObject.CollectBelow(found, includeInactive);
    }
}
