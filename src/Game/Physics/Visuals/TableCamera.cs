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

    protected override void Initialize()
    {
        view = GetComponent<Camera>();
        Fit();
    }

    protected override void LateUpdate() => Fit();

    private void Fit()
    {
        float size = Screen.Height / 2 / unitsPerTableUnit;
        Vector3 place = new(-offset / unitsPerTableUnit, Transform.LocalPosition.Z);
        if (view.OrthographicSize == size && Transform.LocalPosition == place) return;
        view.OrthographicSize = size;
        Transform.LocalPosition = place;
    }
}
