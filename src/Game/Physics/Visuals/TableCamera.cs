using System.Numerics;
using Engine.Drawing;

namespace Game.Physics.Visuals;

/// <summary>Keeps the table in its place on the screen, in the same size whatever the shape of the window.</summary>
public sealed class TableCamera : Behaviour
{
    [Field] private float unitsPerTableUnit = 900f / 254 * 1.5f;
    // Room for what hangs from the top of the screen.
    [Field] private Vector2 offset = new(0, -52.5f);

    private Camera view;

    /// <summary>Shows the table larger or smaller than usual.</summary>
    public float Scale { get; set; } = 1;
    /// <summary>Shows it higher up, in units of the screen.</summary>
    public float Rise { get; set; }

    protected override void Initialize()
    {
        view = GetComponent<Camera>();
        Fit();
    }

    protected override void LateUpdate() => Fit();

    private void Fit()
    {
        float scale = unitsPerTableUnit * Scale, size = Screen.Height / 2 / scale;
        Vector3 place = new(-offset.X / scale, -(offset.Y + Rise) / scale, Transform.LocalPosition.Z);
        if (view.OrthographicSize == size && Transform.LocalPosition == place) return;
        view.OrthographicSize = size;
        Transform.LocalPosition = place;
    }
}
