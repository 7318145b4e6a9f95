using System.Numerics;
using Engine.Objects;

namespace Engine.Drawing;

/// <summary>What a camera does to its part of the screen before it draws.</summary>
public enum CameraClear
{
    /// <summary>Fills it with the camera's colour.</summary>
    Color,
    /// <summary>Leaves what lower cameras drew and draws over it.</summary>
    DepthOnly,
}

/// <summary>
/// Shows a part of the world, as tall as twice its size, looking along the z axis. Screen points are in the units
/// of <see cref="Screen"/>, viewport points run from (0, 0) bottom left to (1, 1) top right.
/// </summary>
public sealed class Camera : Behaviour
{
    public const string MainTag = "MainCamera";

    [Field] private float orthographicSize = 5, depth, nearClip = 0.3f, farClip = 1000;
    [Field] private int layerMask = -1;
    [Field] private CameraClear clear;
    [Field] private Color background = Color.Black;

    /// <summary>Half the height of what is seen, in world units.</summary>
    public float OrthographicSize { get => orthographicSize; set => orthographicSize = value; }
    /// <summary>Cameras draw from the lowest depth to the highest.</summary>
    public float Depth { get => depth; set => depth = value; }
    /// <summary>One bit for each layer that the camera shows.</summary>
    public int LayerMask { get => layerMask; set => layerMask = value; }
    public CameraClear Clear { get => clear; set => clear = value; }
    public Color Background { get => background; set => background = value; }
    public float NearClip { get => nearClip; set => nearClip = value; }
    public float FarClip { get => farClip; set => farClip = value; }

    /// <summary>The part of the screen that the camera fills, from (0, 0) to (1, 1).</summary>
    public Rectangle Viewport { get; set; } = new(0, 0, 1, 1);

    /// <summary>The active camera tagged "MainCamera", or else the one that draws first; null without any.</summary>
    public static Camera Main
    {
        get
        {
            foreach (Camera camera in FrameRenderer.Cameras)
                if (camera.SceneObject.Tag == MainTag) return camera;
            return FrameRenderer.Cameras.Length > 0 ? FrameRenderer.Cameras[0] : null;
        }
    }

    /// <summary>Width by height of what the camera shows.</summary>
    public float Aspect => Screen.Width * Viewport.Width / (Screen.Height * Viewport.Height);

    /// <summary>The upright rectangle of the world around all that is seen.</summary>
    public Rectangle WorldView
    {
        get
        {
            float height = OrthographicSize, width = height * Aspect;
            (float sin, float cos) = MathF.SinCos(float.DegreesToRadians(Transform.Angle));
            Vector2 half = new(MathF.Abs(width * cos) + MathF.Abs(height * sin), MathF.Abs(width * sin) + MathF.Abs(height * cos));
            Vector3 center = Transform.Position;
            return new(new Vector2(center.X, center.Y) - half, half * 2);
        }
    }

    /// <summary>The screen point of a world point; z is its distance from the camera.</summary>
    public Vector3 WorldToScreen(Vector3 world)
    {
        Vector2 screen = Vector2.Transform(new(world.X, world.Y), WorldToScreenMatrix);
        return new(screen, world.Z - Transform.Position.Z);
    }

    /// <summary>The world point under a screen point, at a distance from the camera.</summary>
    public Vector3 ScreenToWorld(Vector3 screen)
    {
        if (!Matrix3x2.Invert(WorldToScreenMatrix, out Matrix3x2 toWorld)) return Transform.Position;
        return new(Vector2.Transform(new(screen.X, screen.Y), toWorld), Transform.Position.Z + screen.Z);
    }

    public Vector3 ScreenToWorld(Vector2 screen) => ScreenToWorld(new Vector3(screen, NearClip));

    public Vector3 WorldToViewport(Vector3 world)
    {
        Vector3 screen = WorldToScreen(world);
        return new(ScreenToViewport(new(screen.X, screen.Y)), screen.Z);
    }

    /// <summary>The world point at a viewport point, which may lie outside the screen, on the near clip plane.</summary>
    public Vector3 ViewportToWorld(Vector2 viewport) => ScreenToWorld(ViewportToScreen(viewport));

    public Vector2 ScreenToViewport(Vector2 screen) => (screen / Screen.Size - Viewport.Min) / Viewport.Size;
    public Vector2 ViewportToScreen(Vector2 viewport) => (Viewport.Min + viewport * Viewport.Size) * Screen.Size;

    internal Matrix3x2 WorldToScreenMatrix
    {
        get
        {
            Vector3 position = Transform.Position;
            Vector2 screen = Screen.Size;
            float scale = screen.Y * Viewport.Height / (2 * OrthographicSize);
            return Matrix3x2.CreateTranslation(-position.X, -position.Y)
                * Matrix3x2.CreateRotation(-float.DegreesToRadians(Transform.Angle))
                * Matrix3x2.CreateScale(scale)
                * Matrix3x2.CreateTranslation(Viewport.Center * screen);
        }
    }

    protected override void Activate() => FrameRenderer.Add(this);
    protected override void Deactivate() => FrameRenderer.Remove(this);
}
