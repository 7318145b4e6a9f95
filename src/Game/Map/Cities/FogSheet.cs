using Engine.Drawing;
using Engine.Interface;

namespace Game.Map.Cities;

/// <summary>The even part of the fog. It is made of two halves, because a lone rectangle has soft edges and would show a seam.</summary>
public sealed class FogSheet : Graphic
{
    protected override void BuildMesh(Mesh mesh)
    {
        Rectangle half = UIRect.Rect with { Height = UIRect.Height / 2 };
        mesh.AddQuad(half, Color);
        mesh.AddQuad(half with { Y = half.Top }, Color);
    }
}
