/*
 * Ties a part to its scene object and passes lookups on to it. A component ends by one of two
 * ways, TearDown or Bury; both retire it first and then mark it destroyed, but only TearDown also
 * takes it off its scene object.
 */
namespace Engine.Objects;

/// <summary>A part of a scene object.</summary>
public abstract class Component : EngineObject
{
    public SceneObject SceneObject { get; private set; }
    public Transform Transform => SceneObject.Transform;

    /// <summary>The scene object's name.</summary>
    public sealed override string Name
    {
        // Falls back to the type's name, so that a component not yet attached can still be named
        // in messages.
        get => SceneObject is null ? GetType().Name : SceneObject.Name;
        set => SceneObject.Name = value;
    }

    public T GetComponent<T>() where T : class => SceneObject.GetComponent<T>();
    public List<T> GetComponents<T>() where T : class => SceneObject.GetComponents<T>();
    public T GetComponentInParent<T>(bool includeInactive = false) where T : class => SceneObject.GetComponentInParent<T>(includeInactive);
    public T GetComponentInChildren<T>(bool includeInactive = false) where T : class => SceneObject.GetComponentInChildren<T>(includeInactive);
    public List<T> GetComponentsInChildren<T>(bool includeInactive = false) where T : class => SceneObject.GetComponentsInChildren<T>(includeInactive);

    internal void AttachTo(SceneObject owner) => SceneObject = owner;

    /// <summary>Ends the component's work, once; the object itself still answers.</summary>
    internal virtual void Retire() { }

    internal override void TearDown()
    {
        // Retiring comes first because a behaviour's last hooks run in it and may still use the
        // scene object.
        Retire();
        SceneObject.Detach(this);
        MarkDestroyed();
    }

    internal void Bury()
    {
        Retire();
        MarkDestroyed();
    }
}
