/*
 * Starts a label at an offset from the turn counter's position, then moves and fades it over the
 * same span before destroying its own scene object.
 */
using System.Numerics;
using Engine.Animation;
using Engine.Interface;
using Game.Core;
using Game.Variables;

namespace Game.Presentation;

/// <summary>Drops from the turn counter when a turn is lost, fades, and removes itself.</summary>
public sealed class TurnsChangedPopup : Behaviour
{
    [Field] private TransformVariable turnsAmountTransformVariable;
    [Field] private Label label;
    [Field] private float motionDuration = 0.2f;
    [Field] private float initialPositionOffset = -5;
    [Field] private float targetRelativePosition = -5;

    protected override void Begin()
    {
        // Both offsets are relative and add up: with the defaults the label starts 5 below the
        // counter and ends 10 below it.
        Vector3 start = turnsAmountTransformVariable.Value.Position + new Vector3(0, initialPositionOffset, 0);
        label.Transform.Position = start;
        label.SetAlpha(1);
        // Join runs the fade alongside the move, so removal waits for both.
        new Sequence()
            .Append(label.Transform.MoveTo(start + new Vector3(0, targetRelativePosition, 0), motionDuration))
            .Join(label.FadeTo(0, motionDuration).WithEase(Ease.QuadIn))
            .OnComplete(() => Destroy(SceneObject));
    }
}
