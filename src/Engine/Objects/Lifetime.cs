using Engine.Running;

namespace Engine.Objects;

/// <summary>
/// The time for which something holds, such as a subscription. Any object stands for the time until it is destroyed;
/// <see cref="Behaviour.WhileActive"/> is a shorter one.
/// </summary>
public sealed class Lifetime
{
    private Action endings;
    private bool isOver;

    /// <summary>A time that is past.</summary>
    public static Lifetime Over { get; } = new() { isOver = true };

    public static implicit operator Lifetime(EngineObject owner) => owner.Life;

    /// <summary>Has something undone when the time is over, or at once if it is.</summary>
    public void AtEnd(Action undo)
    {
        if (isOver) undo();
        else endings += undo;
    }

    public void End()
    {
        isOver = true;
        Action due = endings;
        endings = null;
        Guard.CallEach(due);
    }
}
