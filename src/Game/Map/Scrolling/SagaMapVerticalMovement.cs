using System.Numerics;
using Engine.Colliders;
using Engine.Drawing;

namespace Game.Map.Scrolling;

/// <summary>Lets the camera rise and fall along the tour's path while the strip passes.</summary>
public sealed class SagaMapVerticalMovement : Behaviour
{
    [Field] private Camera mainCamera;
    [Field] private SagaMapScrollRect scrollRect;

    private IReadOnlyList<Vector2> points = [];
    private float maxY;

    public float StartPosY => HeightAt(float.NegativeInfinity);
    public float EndPosY => HeightAt(float.PositiveInfinity);

    /// <param name="path">The camera's way, from left to right.</param>
    /// <param name="mapHeight">How high the strip is drawn. The camera never looks beyond that.</param>
    public void SetPath(EdgeCollider path, float mapHeight)
    {
        points = path.Points;
        maxY = Math.Max(0, (mapHeight - scrollRect.UIRect.Height) / 2);
    }

    protected override void LateUpdate()
    {
        // The strip is seen to move by whole pixels, so that its pictures stay sharp and need only be copied.
        float pixel = scrollRect.UIRect.Height / Screen.PixelSize.Y, left = scrollRect.ViewLeft;
        float x = MathF.Round(left / pixel) * pixel - left, y = MathF.Truncate(HeightAt(scrollRect.ViewCenter) / pixel) * pixel;
        mainCamera.Transform.Position = mainCamera.Transform.Position with { X = x, Y = y };
    }

    private float HeightAt(float x)
    {
        if (points.Count == 0) return 0;
        int next = 0;
        while (next < points.Count && points[next].X <= x) next++;
        Vector2 a = points[Math.Max(next - 1, 0)], b = points[Math.Min(next, points.Count - 1)];
        return Math.Clamp(a == b ? a.Y : float.Lerp(a.Y, b.Y, (x - a.X) / (b.X - a.X)), -maxY, maxY);
    }
}
