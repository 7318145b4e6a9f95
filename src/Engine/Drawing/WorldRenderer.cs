using System.Numerics;
using Engine.Interface;
using Engine.Objects;
using Engine.Running;

namespace Engine.Drawing;

/// <summary>
/// Something that cameras show: drawn by sorting order, then from the farthest z to the nearest. What hangs
/// below a canvas is drawn by that, in the order of the hierarchy.
/// </summary>
public abstract class WorldRenderer : Behaviour
{
    [Field] private Color color = Color.White;
    [Field(Optional = true)] private Material material;
    [Field] private int sortingOrder;

    public Color Color { get => color; set => color = value; }
    public Material Material { get => material; set => material = value; }
    public int SortingOrder { get => sortingOrder; set => sortingOrder = value; }

    /// <summary>The upright rectangle around it, in world units.</summary>
    public virtual Rectangle WorldBounds
    {
        get
        {
            Rectangle local = LocalBounds;
            Matrix4x4 toWorld = Transform.ToWorld;
            Vector2 center = Vector2.Transform(local.Center, toWorld), half = local.Size / 2;
            half = new(
                MathF.Abs(toWorld.M11) * half.X + MathF.Abs(toWorld.M21) * half.Y,
                MathF.Abs(toWorld.M12) * half.X + MathF.Abs(toWorld.M22) * half.Y);
            return new(center - half, half * 2);
        }
    }

    /// <summary>The rectangle around it, in the units of its transform.</summary>
    protected abstract Rectangle LocalBounds { get; }

    /// <summary>Draws it in the units of its transform.</summary>
    protected internal abstract void Draw(Painter painter);

    /// <summary>Draws it where it stands. A fault in that is logged and hides nothing else.</summary>
    internal void DrawInPlace(Painter painter)
    {
        painter.Place(Transform.ToWorld);
        try
        {
            Draw(painter);
        }
        catch (Exception fault)
        {
            Log.Exception(fault);
        }
    }

    internal bool IsOnCanvas
    {
        get
        {
            for (Transform place = Transform; place is not null; place = place.Parent)
                if (place is UIRect { Canvas: not null }) return true;
            return false;
        }
    }

    internal override void Connect()
    {
        Transform.WorldRenderer = this;
        FrameRenderer.Add(this);
    }

    internal override void Disconnect()
    {
        Transform.WorldRenderer = null;
        FrameRenderer.Remove(this);
    }
}
