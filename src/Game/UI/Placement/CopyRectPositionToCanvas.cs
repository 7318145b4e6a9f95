using System.Numerics;
using Engine.Interface;
using Game.Variables;

namespace Game.UI.Placement;

/// <summary>Puts an element of a canvas over the whole screen where another object is seen.</summary>
public sealed class CopyRectPositionToCanvas : InterfaceBehaviour
{
    [Field] private TransformVariable otherTransformVariable;
    [Field] private CameraVariable mainCamera;
    /// <summary>Whether it follows every frame, not just once.</summary>
    [Field] private bool doUpdate;
    /// <summary>Whether the other object is seen by the camera. Otherwise it stands on such a canvas too.</summary>
    [Field] private bool isOtherInWorldPosition = true;
    /// <summary>In screen units.</summary>
    [Field] private Vector2 offset;

    private Transform otherTransform;

    public void AdjustRect()
    {
        if (otherTransform == null) otherTransform = otherTransformVariable.Value;
        if (otherTransform == null || mainCamera.Value == null) return;
        Vector3 place = otherTransform.Position;
        if (isOtherInWorldPosition) place = mainCamera.Value.WorldToScreen(place);
        UIRect.Position = new(place.X + offset.X, place.Y + offset.Y, 0);
    }

    protected override void Begin() => AdjustRect();

    protected override void Update()
    {
        if (doUpdate) AdjustRect();
    }
}
