using Engine.Drawing;
using Game.Core;

namespace Game.UI.Motion;

/// <summary>Gives several sprites one opacity, which an animation may move.</summary>
public sealed class AnimationOpacityCascader : Behaviour
{
    [Field] private List<SpriteRenderer> sprites = [];
    [Field] private float alpha = 1;

    private float previousAlpha;

    public void AddSpriteRenderer(SpriteRenderer sprite) => sprites.Add(sprite);

    public void SetAlpha(float alpha)
    {
        this.alpha = previousAlpha = alpha;
        SetSpritesAlpha(alpha);
    }

    protected override void Initialize() => previousAlpha = alpha;

    protected override void Update()
    {
        if (!alpha.IsNearly(previousAlpha)) SetAlpha(alpha);
    }

    private void SetSpritesAlpha(float alpha)
    {
        foreach (SpriteRenderer sprite in sprites) sprite.Color = sprite.Color.WithAlpha(alpha);
    }
}
