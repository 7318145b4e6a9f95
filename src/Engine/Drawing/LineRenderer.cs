using System.Numerics;
using Engine.Objects;

namespace Engine.Drawing;

/// <summary>Shows a line through any number of points.</summary>
public sealed class LineRenderer : WorldRenderer, IFieldListener
{
    private readonly Polyline line = new();

    [Field] private Vector2[] points = [];
    [Field] private float width = 0.1f;
    [Field] private Gradient gradient;
    [Field] private bool isClosed, usesWorldSpace;
    [Field] private bool hasRoundEnds = true;

    /// <summary>The points the line runs through. Change them as you like.</summary>
    public List<Vector2> Points => line.Points;
    public float Width { get => width; set => width = value; }
    /// <summary>Colours from the first point straight to the last, multiplied by the renderer's own colour.</summary>
    public Gradient Gradient { get => gradient; set => gradient = value; }
    /// <summary>Joins the last point to the first.</summary>
    public bool IsClosed { get => isClosed; set => isClosed = value; }
    /// <summary>Whether the points stay where they are when the object moves.</summary>
    public bool UsesWorldSpace { get => usesWorldSpace; set => usesWorldSpace = value; }
    public bool HasRoundEnds { get => hasRoundEnds; set => hasRoundEnds = value; }

    public override Rectangle WorldBounds => usesWorldSpace ? LocalBounds : base.WorldBounds;

    protected override Rectangle LocalBounds
    {
        get
        {
            if (Points.Count == 0) return default;
            Vector2 min = Points[0], max = min;
            foreach (Vector2 point in Points)
            {
                min = Vector2.Min(min, point);
                max = Vector2.Max(max, point);
            }
            return Rectangle.FromEdges(min, max).Grown(width / 2);
        }
    }

    public void SetPoints(params ReadOnlySpan<Vector2> newPoints)
    {
        Points.Clear();
        Points.AddRange(newPoints);
    }

    protected internal override void Draw(Painter painter)
    {
        if (usesWorldSpace) painter.Matrix = painter.View;
        line.IsClosed = isClosed;
        line.Gradient = gradient;
        painter.DrawPolyline(line, width, Material != null ? Color * Material.Tint : Color, hasRoundEnds);
    }

    protected override void Teardown() => line.Dispose();

    void IFieldListener.AfterFieldsRead() => SetPoints(points);
}
