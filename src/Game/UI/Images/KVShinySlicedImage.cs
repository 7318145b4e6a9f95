using System.Numerics;
using Engine.Drawing;

namespace Game.UI.Images;

/// <summary>A stretched sprite across which a shine can run. See <see cref="KVShinyMaterialManipulator"/>.</summary>
public sealed class KVShinySlicedImage : SlicedGraphic
{
    protected override (Color32 Color, Vector2 Second) Paint(Vector2 point) => (Color, point);
}
