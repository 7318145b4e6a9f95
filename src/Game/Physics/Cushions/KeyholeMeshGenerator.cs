/*
 * Draws a pocket's hole as a fan of triangles around the renderer's own origin. Both the bounds
 * and the drawing call GenerateMesh first, so whichever is asked for first builds the disc, and
 * the other reuses it until the key in built differs.
 */
using System.Numerics;
using Engine.Drawing;

namespace Game.Physics.Cushions;

/// <summary>Shows the hole of a keyhole pocket: a disc over the cutter's circle.</summary>
public sealed class KeyholeMeshGenerator : WorldRenderer
{
    [Field] private KeyholeCushionCutter cutter;
    [Field] private float circleScale = 1;
    [Field] private int circlePoints = 500;
    [Field] private Vector2 circleOffset;

    private readonly Mesh mesh = new();
    private (float Radius, int Placement, Color Color) built;
    private Rectangle bounds;

    protected override Rectangle LocalBounds
    {
        get
        {
            GenerateMesh();
            return bounds;
        }
    }

    protected override void Draw(Painter painter)
    {
        GenerateMesh();
        painter.DrawMesh(mesh, null, Material, Color.White);
    }

    protected override void Teardown() => mesh.Dispose();

    /// <summary>Makes the disc anew if the hole has changed.</summary>
    private void GenerateMesh()
    {
        (float, int, Color) current = (cutter.Radius, cutter.Transform.Version + Transform.Version, Color);
        if (built == current) return;
        built = current;
        mesh.Clear();
        bounds = default;
        // The centre takes index 0, so rim point i is vertex i + 1.
        mesh.AddVertex(Vector2.Zero, Color, default);
        IReadOnlyList<Vector2> rim = cutter.GetRoundCorners(circlePoints, circleScale);
        for (int i = 0; i < rim.Count; i++)
        {
            // The rim comes in world space, but the mesh is drawn in this renderer's space. The
            // offset is added before the conversion and so counts in world units.
            Vector3 local = Transform.InverseTransformPoint(new Vector3(rim[i] + circleOffset, 0));
            Vector2 corner = new(local.X, local.Y);
            mesh.AddVertex(corner, Color, default);
            bounds = bounds.Union(new Rectangle(corner, Vector2.Zero));
            // Joins this rim point to the one before it and the centre: i = 1 gives vertices 2, 1
            // and 0.
            if (i > 0) mesh.AddTriangle(i + 1, i, 0);
        }
    }
}
