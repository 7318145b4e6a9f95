/*
 * Tints the four images of a frame with the colours of a shared skin asset. Initialize applies
 * them once through UpdateSkin; nothing here watches the asset, so colours changed later show only
 * after another call of UpdateSkin.
 */
using Engine.Drawing;
using Engine.Interface;

namespace Game.UI.Frames;

/// <summary>A frame of four layers that takes its colours from a skin.</summary>
public sealed class ColorFrame : InterfaceBehaviour
{
    [Field(Optional = true)] private ColorFrameSkin colorFrame;
    [Field] private Image backgroundImage;
    [Field] private Image gradientImage;
    [Field] private Image bevelImage;
    [Field] private Image frameImage;

    public void UpdateSkin()
    {
        // Without a skin the images keep the colours they already have.
        if (colorFrame == null) return;
        backgroundImage.Color = colorFrame.BackgroundColor;
        bevelImage.Color = colorFrame.BevelColor;
        gradientImage.Color = colorFrame.GradientColor;
        frameImage.Color = colorFrame.FrameColor;
    }

    protected override void Initialize() => UpdateSkin();
}

/// <summary>The colours of a <see cref="ColorFrame"/>.</summary>
public sealed class ColorFrameSkin : DataAsset
{
    /// <summary>
    /// A skin left at its defaults gives three white layers and a black frame.
    /// </summary>
    [Field] private Color backgroundColor = Color.White;
    [Field] private Color gradientColor = Color.White;
    [Field] private Color bevelColor = Color.White;
    [Field] private Color frameColor = Color.Black;

    public Color BackgroundColor => backgroundColor;
    public Color GradientColor => gradientColor;
    public Color BevelColor => bevelColor;
    public Color FrameColor => frameColor;
}
