using Engine.Animation;
using Engine.Drawing;

namespace Game.UI.Motion;

/// <summary>Fades several pictures as one. At full opacity each is as it was authored.</summary>
public sealed class AnimationOpacityCascader : Behaviour
{
    [Field] private WorldRenderer[] sprites = [];

    private float[] ownAlphas;
    private float alpha = 1;

    public float Alpha
    {
        get => alpha;
        set
        {
            alpha = value;
            ownAlphas ??= Array.ConvertAll(sprites, static sprite => sprite.Color.A);
            for (int i = 0; i < sprites.Length; i++) sprites[i].Color = sprites[i].Color.WithAlpha(ownAlphas[i] * alpha);
        }
    }

    /// <summary>Ends a fade that is under way.</summary>
    public void SetAlpha(float value)
    {
        Tween.KillAll(this);
        Alpha = value;
    }

    /// <inheritdoc cref="SetAlpha"/>
    public Tween FadeTo(float target, float seconds)
    {
        Tween.KillAll(this);
        return Tween.Value(alpha, target, seconds, value => Alpha = value).OwnedBy(this);
    }
}
