using Engine.Objects;

namespace Engine.Interface;

/// <summary>A component that stands on an interface rectangle.</summary>
[StandsOn(typeof(UIRect))]
public abstract class InterfaceBehaviour : Behaviour
{
    public UIRect UIRect => Transform as UIRect
        ?? throw new InvalidOperationException($"{this} needs an interface rectangle: make its object with SceneObject.CreateWith<UIRect>.");

    /// <summary>The nearest canvas at or above this object, or null.</summary>
    public Canvas Canvas => Canvas.Above(Transform);
}
