using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using Engine.Running;

namespace Engine.Interface;

/// <summary>Finds the world objects that presses land on where no interface takes them.</summary>
public abstract class PointerRaycaster : Behaviour
{
    private static readonly PerRun<List<PointerRaycaster>> active = new(static () => []);

    internal static List<PointerRaycaster> Active => active.Value;

    /// <summary>The camera whose picture the pointer touches.</summary>
    public abstract Camera Camera { get; }

    /// <summary>The nearest object at a point of the screen, or null.</summary>
    public abstract SceneObject Find(Vector2 screenPosition);

    internal override void Connect() => active.Value.Add(this);
    internal override void Disconnect() => active.Value.Remove(this);
}
