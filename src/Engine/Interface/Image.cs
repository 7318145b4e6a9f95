using System.Numerics;
using Engine.Drawing;
using Engine.Objects;

namespace Engine.Interface;

public enum ImageKind
{
    /// <summary>The whole sprite, stretched.</summary>
    Simple,
    /// <summary>The sprite's border keeps its shape, only its middle stretches.</summary>
    Sliced,
    /// <summary>The sprite side by side in its own size.</summary>
    Tiled,
    /// <summary>As much of the sprite as <see cref="Image.FillAmount"/> says.</summary>
    Filled,
}

/// <summary>The way in which a filled image grows.</summary>
public enum FillMethod { LeftToRight, RightToLeft, BottomToTop, TopToBottom, Clockwise, CounterClockwise }

/// <summary>Shows a sprite, or a plain rectangle when it has none.</summary>
public class Image : SpriteGraphic
{
    private const int MostTiles = 10_000;

    [Field] private ImageKind kind;
    [Field] private bool preserveAspect;
    [Field] private float borderScale = 1;
    [Field] private FillMethod fillMethod;
    [Field] private float fillAmount = 1;

    public ImageKind Kind { get => kind; set => Change(ref kind, value); }
    /// <summary>Whether a simple or filled sprite keeps its proportions within the rectangle.</summary>
    public bool PreserveAspect { get => preserveAspect; set => Change(ref preserveAspect, value); }
    /// <summary>Enlarges the border of a sliced sprite. With 0 the sprite grows with the height and stretches only sideways.</summary>
    public float BorderScale { get => borderScale; set => Change(ref borderScale, value); }
    public FillMethod FillMethod { get => fillMethod; set => Change(ref fillMethod, value); }

    /// <summary>The share, from 0 to 1, that a filled image shows.</summary>
    public float FillAmount
    {
        get => fillAmount;
        set => Change(ref fillAmount, Math.Clamp(value, 0, 1));
    }

    /// <summary>Makes the rectangle as large as the sprite.</summary>
    public void SetNativeSize()
    {
        if (Sprite != null) UIRect.Size = Sprite.Rect.Size / PixelsPerUnit;
    }

    protected internal override Extent Measure(Axis axis) => Sprite == null ? default : new(0, Sprite.Rect.Size[(int)axis] / PixelsPerUnit);

    protected override void BuildMesh(Mesh mesh)
    {
        Rectangle rect = UIRect.Rect;
        if (!(rect.Width > 0 && rect.Height > 0)) return;
        if (Sprite == null)
        {
            if (kind == ImageKind.Filled) FillMesh.Build(mesh, rect, new(0, 0, 1, 1), Color, fillMethod, fillAmount);
            else mesh.AddQuad(rect, Color);
            return;
        }
        switch (kind)
        {
            case ImageKind.Sliced:
                NineSlice.Fill(mesh, Sprite, rect, Color, borderScale > 0 ? borderScale / PixelsPerUnit : rect.Height / Sprite.Rect.Height);
                break;
            case ImageKind.Tiled:
                BuildTiles(mesh, rect);
                break;
            case ImageKind.Filled:
                FillMesh.Build(mesh, KeepAspect(rect), Sprite.OuterUV, Color, fillMethod, fillAmount);
                break;
            default:
                mesh.AddQuad(KeepAspect(rect), Color, Sprite.OuterUV);
                break;
        }
    }

    private void BuildTiles(Mesh mesh, Rectangle rect)
    {
        Vector2 tile = Sprite.Rect.Size / PixelsPerUnit;
        float count = MathF.Ceiling(rect.Width / tile.X) * MathF.Ceiling(rect.Height / tile.Y);
        if (count > MostTiles) tile *= MathF.Sqrt(count / MostTiles) * 1.1f;
        Vector4 uv = Sprite.OuterUV;
        for (float y = 0; y < rect.Height; y += tile.Y)
            for (float x = 0; x < rect.Width; x += tile.X)
            {
                Vector2 size = Vector2.Min(tile, rect.Size - new Vector2(x, y)), share = size / tile;
                mesh.AddQuad(
                    new(rect.Min + new Vector2(x, y), size), Color, uv with { Z = uv.X + (uv.Z - uv.X) * share.X, W = uv.Y + (uv.W - uv.Y) * share.Y });
            }
    }

    private Rectangle KeepAspect(Rectangle rect) => preserveAspect ? FitSprite(rect) : rect;

    private void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        SetVerticesDirty();
    }
}
