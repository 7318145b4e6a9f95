using System.Numerics;
using Engine.Drawing;
using Engine.Interface;

namespace Game.UI.Screens;

/// <summary>Gives a background picture as much room as it needs to cover the screen. The picture keeps its own proportions in it.</summary>
public sealed class OverflowImageSizeToSmallerSide : InterfaceBehaviour
{
    /// <summary>More than any screen needs.</summary>
    private const float Overflow = 5000;

    [Field(Optional = true)] private Sprite sprite;

    private Vector2 imageSize;

    protected override void Initialize()
    {
        if (sprite != null)
        {
            imageSize = sprite.Rect.Size;
            return;
        }
        Texture texture = GetComponent<Image>().MainTexture;
        imageSize = new(texture.Width, texture.Height);
    }

    protected override void Update()
    {
        Vector2 screen = Screen.Size;
        bool isScreenWider = screen.X - imageSize.X > imageSize.X / imageSize.Y * (screen.Y - imageSize.Y);
        UIRect.SizeDelta = isScreenWider ? new(screen.X, Overflow) : new(Overflow, screen.Y);
    }
}
