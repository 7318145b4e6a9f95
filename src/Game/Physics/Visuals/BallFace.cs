using System.Numerics;
using Engine.Drawing;

namespace Game.Physics.Visuals;

/// <summary>
/// Shows a ball's picture wrapped around it. The picture is what one half shows from straight above; the other half
/// shows it again. Turning the object turns the ball.
/// </summary>
public sealed class BallFace : WorldRenderer
{
    private const int Rings = 6, Spokes = 32;
    // At its very rim the picture fades into nothing.
    private const float PictureReach = 0.92f;

    [Field] private Sprite picture;
    [Field] private float radius = 1;

    // Seen from above: the middle, then ring by ring to the edge, then the ring where the edge fades out.
    private static readonly Vector3[] points = PlacePoints();
    private static readonly (int A, int B, int C)[] triangles = LinkPoints();

    private readonly Mesh mesh = new();
    private readonly Vector3[] turned = new Vector3[points.Length];
    private (Quaternion Turn, Color Color, float Scale) built;

    protected override Rectangle LocalBounds => new(-radius, -radius, 2 * radius, 2 * radius);

    protected override void Draw(Painter painter)
    {
        // The turn shows in the picture's place on the ball, not in that of the ball.
        painter.Place(Transform.Parent.ToWorld);
        (Quaternion, Color, float) current = (Transform.Rotation, Color, painter.Scale);
        if (built != current)
        {
            built = current;
            Build();
        }
        painter.DrawMesh(mesh, picture.Texture, Material, Color.White);
    }

    protected override void Teardown() => mesh.Dispose();

    private void Build()
    {
        Quaternion back = Quaternion.Inverse(built.Turn);
        for (int i = 0; i < points.Length; i++) turned[i] = Vector3.Transform(points[i], back);

        mesh.Clear();
        float pixel = 0.5f / built.Scale;
        // Every point twice: as it lies in the picture of the near half, and in that of the far half.
        for (int half = 1; half >= -1; half -= 2)
        {
            for (int i = 0; i < points.Length; i++)
            {
                Vector2 place = new Vector2(points[i].X, points[i].Y) * radius;
                bool isFading = i >= points.Length - Spokes, isEdge = !isFading && i >= points.Length - 2 * Spokes;
                if (isFading) place += Vector2.Normalize(place) * pixel;
                if (isEdge) place -= Vector2.Normalize(place) * pixel;
                mesh.AddVertex(place, isFading ? built.Color with { A = 0 } : built.Color, PlaceInPicture(turned[i], half));
            }
        }
        foreach ((int a, int b, int c) in triangles)
        {
            int first = turned[a].Z + turned[b].Z + turned[c].Z >= 0 ? 0 : points.Length;
            mesh.AddTriangle(first + a, first + b, first + c);
        }
    }

    private static Vector2 PlaceInPicture(Vector3 point, int half)
    {
        Vector2 place = new(point.X * half, point.Y);
        float distance = place.Length();
        // What lies on the other half belongs to a triangle that reaches across the rim.
        if (point.Z * half < 0 || distance > PictureReach) place *= PictureReach / MathF.Max(distance, 1e-3f);
        return new Vector2(0.5f) + place * 0.5f;
    }

    private static Vector3[] PlacePoints()
    {
        List<Vector3> placed = [Vector3.UnitZ];
        for (int ring = 1; ring <= Rings + 1; ring++)
        {
            (float across, float up) = MathF.SinCos(MathF.Min(ring, Rings) * MathF.PI / 2 / Rings);
            for (int spoke = 0; spoke < Spokes; spoke++)
            {
                (float y, float x) = MathF.SinCos(spoke * MathF.Tau / Spokes);
                placed.Add(new Vector3(x * across, y * across, up));
            }
        }
        return [.. placed];
    }

    private static (int, int, int)[] LinkPoints()
    {
        List<(int, int, int)> linked = [];
        for (int spoke = 0; spoke < Spokes; spoke++)
        {
            int next = (spoke + 1) % Spokes;
            linked.Add((0, 1 + spoke, 1 + next));
            for (int ring = 0; ring < Rings; ring++)
            {
                int inner = 1 + ring * Spokes, outer = inner + Spokes;
                linked.Add((inner + spoke, outer + spoke, outer + next));
                linked.Add((inner + spoke, outer + next, inner + next));
            }
        }
        return [.. linked];
    }
}
