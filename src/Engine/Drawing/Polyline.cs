using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine.Drawing;

/// <summary>A line through points, ready to be drawn again and again as long as it does not change.</summary>
public sealed class Polyline : IDisposable
{
    private readonly List<Vector2> drawn = [];
    private SKPath path;
    private SKShader shader;
    private Gradient shaderGradient;
    private bool isClosedPath;

    /// <summary>The points the line runs through. Change them as you like.</summary>
    public List<Vector2> Points { get; init; } = [];

    /// <summary>Joins the last point to the first.</summary>
    public bool IsClosed { get; set; }

    /// <summary>Colours from the first point straight to the last, multiplied by the colour it is drawn in.</summary>
    public Gradient Gradient { get; set; }

    public void Dispose()
    {
        path?.Dispose();
        shader?.Dispose();
        (path, shader) = (null, null);
    }

    internal SKPath Path
    {
        get
        {
            Refresh();
            return path;
        }
    }

    internal SKShader Shader
    {
        get
        {
            Refresh();
            if (Gradient == null) return null;
            if (shader != null && ReferenceEquals(shaderGradient, Gradient)) return shader;
            shader?.Dispose();
            shaderGradient = Gradient;
            SKColor[] colors = [.. Gradient.Keys.Select(static key => Painter.ToNative(key.Color))];
            float[] places = [.. Gradient.Keys.Select(static key => key.Place)];
            return shader = SKShader.CreateLinearGradient(
                new(Points[0].X, Points[0].Y), new(Points[^1].X, Points[^1].Y), colors, places, SKShaderTileMode.Clamp);
        }
    }

    private void Refresh()
    {
        if (path != null && isClosedPath == IsClosed && CollectionsMarshal.AsSpan(drawn).SequenceEqual(CollectionsMarshal.AsSpan(Points))) return;
        Dispose();
        isClosedPath = IsClosed;
        drawn.Clear();
        drawn.AddRange(Points);
        using SKPathBuilder builder = new();
        builder.MoveTo(Points[0].X, Points[0].Y);
        for (int i = 1; i < Points.Count; i++) builder.LineTo(Points[i].X, Points[i].Y);
        if (IsClosed) builder.Close();
        path = builder.Detach();
    }
}
