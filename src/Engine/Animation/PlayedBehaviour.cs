using Engine.Objects;

namespace Engine.Animation;

/// <summary>A component that the animation phase moves on while it is active.</summary>
public abstract class PlayedBehaviour : Behaviour
{
    private protected PlayedBehaviour() { }

    internal bool IsListed;

    internal abstract void Advance();

    protected override void Activate() => Animations.Add(this);
}
