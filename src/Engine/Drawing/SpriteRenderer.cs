using System.Numerics;
using Engine.Objects;

namespace Engine.Drawing;

/// <summary>Shows a sprite in the world, its pivot on the transform.</summary>
public sealed class SpriteRenderer : WorldRenderer
{
    private Mesh mesh;
    private (Sprite Sprite, Vector2? Size, Color Color) built;

    [Field(Optional = true)] private Sprite sprite;
    [Field] private Vector2? size;

    public Sprite Sprite { get => sprite; set => sprite = value; }
    /// <summary>Width and height in local units; empty for the sprite's own. A sprite with a border keeps it.</summary>
    public Vector2? Size { get => size; set => size = value; }

    protected override Rectangle LocalBounds
    {
        get
        {
            if (Sprite == null) return default;
            Vector2 size = Size ?? Sprite.Size;
            return new(-Sprite.Pivot * size, size);
        }
    }

    protected internal override void Draw(Painter painter)
    {
        if (Sprite == null) return;
        if (built != (Sprite, Size, Color)) Build();
        painter.DrawMesh(mesh, Sprite.Texture, Material, Color.White);
    }

    protected override void Teardown() => mesh?.Dispose();

    private void Build()
    {
        built = (Sprite, Size, Color);
        mesh ??= new();
        mesh.Clear();
        if (Size != null && Sprite.Border != default) NineSlice.Fill(mesh, Sprite, LocalBounds, Color, 1 / Sprite.PixelsPerUnit);
        else mesh.AddQuad(LocalBounds, Color, Sprite.OuterUV);
    }
}
