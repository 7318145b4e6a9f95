using Engine.Interface;

namespace Game.Core;

public static class GraphicExtensions
{
    /// <summary>Makes a graphic more or less opaque, in the colour that it has.</summary>
    public static void SetAlpha(this Graphic graphic, float alpha) => graphic.Color = graphic.Color.WithAlpha(alpha);
}
