using System.Numerics;
using Engine.Objects;

namespace Engine.Drawing;

/// <summary>A part of a texture, with what is needed to place and to stretch it.</summary>
public sealed class Sprite : EngineObject
{
    public const float DefaultPixelsPerUnit = 100;

    /// <param name="rect">In texture pixels from the bottom left.</param>
    /// <param name="pivot">The point that a transform places, from (0, 0) bottom left to (1, 1) top right.</param>
    public Sprite(Texture texture, Rectangle rect, Vector2 pivot, float pixelsPerUnit = DefaultPixelsPerUnit)
    {
        Texture = texture;
        Rect = rect;
        Pivot = pivot;
        PixelsPerUnit = pixelsPerUnit;
        Name = texture.Name;
    }

    public Sprite(Texture texture) : this(texture, new(0, 0, texture.Width, texture.Height), new(0.5f, 0.5f)) { }

    public Texture Texture { get; }
    /// <summary>The part of the texture, in its pixels from the bottom left.</summary>
    public Rectangle Rect { get; private set; }
    public Vector2 Pivot { get; }
    public float PixelsPerUnit { get; }

    /// <summary>Widths of the edges that never stretch: left, bottom, right, top, in pixels.</summary>
    public Vector4 Border { get; internal set; }
    /// <summary>Empty space around the picture that its texture leaves out: left, bottom, right, top, in pixels.</summary>
    public Vector4 Padding { get; init; }

    /// <summary>Shows the whole of its texture, which has changed, or has another border.</summary>
    internal void Renew(Vector4 border) => (Rect, Border) = (new(0, 0, Texture.Width, Texture.Height), border);

    /// <summary>Width and height in world units.</summary>
    public Vector2 Size => Rect.Size / PixelsPerUnit;

    /// <summary>Texture coordinates of the whole picture: left, bottom, right, top.</summary>
    public Vector4 OuterUV => new(
        Rect.Left / Texture.Width, Rect.Bottom / Texture.Height,
        Rect.Right / Texture.Width, Rect.Top / Texture.Height);

    /// <summary>Texture coordinates of what lies inside the border: left, bottom, right, top.</summary>
    public Vector4 InnerUV => new(
        (Rect.Left + Border.X) / Texture.Width, (Rect.Bottom + Border.Y) / Texture.Height,
        (Rect.Right - Border.Z) / Texture.Width, (Rect.Top - Border.W) / Texture.Height);
}
