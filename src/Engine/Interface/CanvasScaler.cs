using System.Numerics;
using Engine.Drawing;
using Engine.Objects;

namespace Engine.Interface;

public enum ScaleMatch
{
    /// <summary>Between the width and the height of the screen, as the weight says.</summary>
    WidthOrHeight,
    /// <summary>So that the reference fits into the screen.</summary>
    Expand,
    /// <summary>So that the reference covers the screen.</summary>
    Shrink,
}

/// <summary>Scales the canvas beside it with the screen, so that what fits the reference resolution fits everywhere.</summary>
[StandsOn(typeof(UIRect))]
public class CanvasScaler : Behaviour
{
    [Field] private Vector2 referenceResolution = new(Screen.LeastWidth, Screen.LeastHeight);
    [Field] private ScaleMatch match = ScaleMatch.Expand;
    [Field] private float matchWidthOrHeight;
    [Field] private float referencePixelsPerUnit = 150;

    public Vector2 ReferenceResolution { get => referenceResolution; set => referenceResolution = value; }
    public ScaleMatch Match { get => match; set => match = value; }
    /// <summary>0 keeps the width, 1 the height.</summary>
    public float MatchWidthOrHeight { get => matchWidthOrHeight; set => matchWidthOrHeight = value; }
    public float ReferencePixelsPerUnit { get => referencePixelsPerUnit; set => referencePixelsPerUnit = value; }

    internal void Apply(Canvas canvas)
    {
        canvas.ScaleFactor = ScaleWithScreenSize();
        canvas.ReferencePixelsPerUnit = referencePixelsPerUnit;
    }

    /// <summary>The scale factor for the screen as it is now. Asked every frame.</summary>
    protected virtual float ScaleWithScreenSize() => ScaleFor(Screen.Size);

    /// <summary>The scale factor for an area of the screen.</summary>
    protected float ScaleFor(Vector2 area)
    {
        Vector2 ratio = area / referenceResolution;
        return match switch
        {
            ScaleMatch.Expand => Math.Min(ratio.X, ratio.Y),
            ScaleMatch.Shrink => Math.Max(ratio.X, ratio.Y),
            _ => MathF.Pow(ratio.X, 1 - matchWidthOrHeight) * MathF.Pow(ratio.Y, matchWidthOrHeight),
        };
    }
}
