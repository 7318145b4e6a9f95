using System.Numerics;
using Engine.Drawing;

namespace Game.UI.Images;

/// <summary>A stretched sprite coloured from top to bottom by a set of colours, so that one picture serves every variant of a frame.</summary>
public sealed class KVGradientSlicedImage : SlicedGraphic
{
    private static readonly Color missingTop = new(1, 0, 1), missingBottom = new(0, 1, 1);

    [Field(Optional = true)] private KVGradientSlicedImageColors colors;

    /// <summary>The colours. Without any it shows magenta and cyan, which nobody overlooks.</summary>
    public KVGradientSlicedImageColors Skin
    {
        get => colors;
        set
        {
            colors = value;
            SetVerticesDirty();
        }
    }

    /// <summary>The second texture coordinates carry how strong the border is, for materials that read it.</summary>
    protected override (Color32 Color, Vector2 Second) Paint(Vector2 point)
    {
        float fromTop = 1 - point.Y;
        if (colors == null) return (Color.Lerp(missingTop, missingBottom, fromTop) * Color, Vector2.One);
        float border = float.Lerp(colors.TopBorderIntensity, colors.BottomBorderIntensity, fromTop);
        return (Color.Lerp(colors.FillTopColor, colors.FillBottomColor, fromTop) * Color, new(border));
    }
}

/// <summary>The colours of a <see cref="KVGradientSlicedImage"/>.</summary>
public sealed class KVGradientSlicedImageColors : DataAsset
{
    [Field] private Color fillTopColor = Color.White;
    [Field] private Color fillBottomColor = Color.Black;
    [Field] private float topBorderIntensity = 1;
    [Field] private float bottomBorderIntensity = 1;

    public Color FillTopColor => fillTopColor;
    public Color FillBottomColor => fillBottomColor;
    public float TopBorderIntensity => topBorderIntensity;
    public float BottomBorderIntensity => bottomBorderIntensity;
}
