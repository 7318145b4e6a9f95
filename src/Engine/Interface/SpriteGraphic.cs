using System.Numerics;
using Engine.Drawing;
using Engine.Objects;

namespace Engine.Interface;

/// <summary>A graphic whose mesh is cut from one sprite.</summary>
public abstract class SpriteGraphic : Graphic
{
    [Field(Optional = true)] private Sprite sprite;

    public Sprite Sprite
    {
        get => sprite;
        set
        {
            if (ReferenceEquals(sprite, value)) return;
            sprite = value;
            SetAllDirty();
        }
    }

    /// <summary>Sprite pixels that cover one unit.</summary>
    public float PixelsPerUnit
    {
        get
        {
            Canvas canvas = Canvas;
            return (sprite == null ? Sprite.DefaultPixelsPerUnit : sprite.PixelsPerUnit) / (canvas == null ? 100 : canvas.ReferencePixelsPerUnit);
        }
    }

    public override Texture MainTexture => sprite != null ? sprite.Texture : base.MainTexture;

    /// <summary>The largest part of the rectangle with the sprite's proportions, shifted as the pivot says.</summary>
    protected Rectangle FitSprite(Rectangle rect)
    {
        Vector2 picture = sprite.Rect.Size;
        if (!(picture.X > 0 && picture.Y > 0)) return rect;
        Vector2 size = picture * Math.Min(rect.Width / picture.X, rect.Height / picture.Y);
        return new(rect.Min + (rect.Size - size) * UIRect.Pivot, size);
    }
}
