using System.Numerics;
using Engine.Drawing;
using Engine.Objects;

namespace Engine.Interface;

/// <summary>Shows a texture, or a part of it, stretched to its rectangle.</summary>
public sealed class RawImage : Graphic
{
    [Field(Optional = true)] private Texture texture;
    [Field] private Vector4 part = new(0, 0, 1, 1);

    public Texture Texture
    {
        get => texture;
        set
        {
            if (ReferenceEquals(texture, value)) return;
            texture = value;
            SetMaterialDirty();
        }
    }

    /// <summary>The part shown, in texture coordinates: left, bottom, right, top.</summary>
    public Vector4 Part
    {
        get => part;
        set
        {
            part = value;
            SetVerticesDirty();
        }
    }

    public override Texture MainTexture => texture != null ? texture : base.MainTexture;

    /// <summary>Makes the rectangle as large as the texture.</summary>
    public void SetNativeSize()
    {
        if (texture != null) UIRect.Size = new(texture.Width, texture.Height);
    }

    protected override void BuildMesh(Mesh mesh) => mesh.AddQuad(UIRect.Rect, Color, part);
}
