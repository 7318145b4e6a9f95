using Engine.Objects;

namespace Engine.Drawing;

/// <summary>Shows a mesh in the world, with its material's picture or in its vertices' colours alone.</summary>
public sealed class MeshRenderer : WorldRenderer
{
    [Field] private Sprite sprite;

    /// <summary>The mesh shown, in the units of the transform. Refill it as you like.</summary>
    public Mesh Mesh { get; } = new();
    /// <summary>Whose texture covers the mesh; empty for the material's.</summary>
    public Sprite Sprite { get => sprite; set => sprite = value; }

    protected override Rectangle LocalBounds => Mesh.Bounds;

    protected internal override void Draw(Painter painter) =>
        painter.DrawMesh(Mesh, Sprite == null ? null : Sprite.Texture, Material, Color);

    protected override void Teardown() => Mesh.Dispose();
}
