using System.Numerics;

namespace Engine.Colliders;

/// <summary>What a cast met.</summary>
/// <param name="Distance">How far the ray or the circle's centre went; 0 for a shape that it overlapped from the start.</param>
/// <param name="Normal">Points away from the surface; against the cast where it started inside.</param>
public readonly record struct CastHit(Collider Collider, Vector2 Point, Vector2 Normal, float Distance)
{
    /// <summary>The name of the object that was hit.</summary>
    public string Name => Collider.Name;
    public int Layer => Collider.SceneObject.Layer;
}

/// <summary>Asks which active colliders lie on a way, as they stand at this moment.</summary>
public static class Cast
{
    public const int AllLayers = ~0;

    /// <summary>Finds the nearest collider along a ray.</summary>
    public static bool Ray(Vector2 from, Vector2 direction, out CastHit hit, float length = float.PositiveInfinity, int layers = AllLayers) =>
        Circle(from, 0, direction, out hit, length, layers);

    /// <summary>Finds the first collider that a moving circle touches.</summary>
    public static bool Circle(Vector2 from, float radius, Vector2 direction, out CastHit hit, float length = float.PositiveInfinity, int layers = AllLayers)
    {
        hit = default;
        return Circle(from, radius, direction, new Span<CastHit>(ref hit), length, layers) > 0;
    }

    /// <summary>Fills a buffer with the colliders that a moving circle touches, nearest first. Returns how many there are in it.</summary>
    public static int Circle(Vector2 from, float radius, Vector2 direction, Span<CastHit> hits, float length = float.PositiveInfinity, int layers = AllLayers)
    {
        Vector2 way = direction == Vector2.Zero ? direction : Vector2.Normalize(direction);
        Sweep sweep = new(from, way, radius, way == Vector2.Zero ? 0 : length);
        IReadOnlyList<Collider> colliders = Collider.Active;
        int count = 0;
        for (int i = 0; i < colliders.Count; i++)
        {
            Collider collider = colliders[i];
            if ((layers >> collider.SceneObject.Layer & 1) == 0 || !collider.Meet(sweep, out Touch touch)) continue;
            int place = count;
            while (place > 0 && hits[place - 1].Distance > touch.Distance) place--;
            if (place == hits.Length) continue;
            if (count < hits.Length) count++;
            hits[place..(count - 1)].CopyTo(hits[(place + 1)..]);
            hits[place] = new(collider, touch.Point, touch.Normal, touch.Distance);
        }
        return count;
    }
}
