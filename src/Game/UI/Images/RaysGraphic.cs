using System.Numerics;
using Engine.Drawing;
using Engine.Interface;

namespace Game.UI.Images;

/// <summary>Rays that reach from the middle of the rectangle to its edge on every side.</summary>
public sealed class RaysGraphic : Graphic
{
    [Field] private int rays = 18;
    /// <summary>The width of a ray in degrees.</summary>
    [Field] private float spread = 7.3f;

    protected override void BuildMesh(Mesh mesh)
    {
        Rectangle rect = UIRect.Rect;
        float reach = rect.Width / 2;
        mesh.AddVertex(rect.Center, Color, default);
        for (int i = 0; i < rays; i++)
        {
            float middle = i * 360f / rays;
            mesh.AddVertex(rect.Center + Towards(middle - spread / 2) * reach, Color, default);
            mesh.AddVertex(rect.Center + Towards(middle + spread / 2) * reach, Color, default);
            mesh.AddTriangle(0, 2 * i + 1, 2 * i + 2);
        }
    }

    private static Vector2 Towards(float degrees)
    {
        (float x, float y) = MathF.SinCos(float.DegreesToRadians(degrees));
        return new(x, y);
    }
}
