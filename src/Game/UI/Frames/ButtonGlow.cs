using Engine.Interface;

namespace Game.UI.Frames;

/// <summary>A light around a button that can be switched on.</summary>
public sealed class ButtonGlow : Behaviour
{
    [Field] private UIRect glow;

    public bool GlowEnabled
    {
        get => glow.SceneObject.IsActive;
        set => glow.SceneObject.SetActive(value);
    }
}
