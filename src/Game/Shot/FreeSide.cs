/*
 * Mirrors this rect's anchors, pivot and offset from left to right whenever the power bar's
 * settings call for the other side.
 */
using System.Numerics;
using Engine.Interface;

namespace Game.Shot;

/// <summary>Stands on the right, or on the left while an upright power bar takes up the right.</summary>
public sealed class FreeSide : InterfaceBehaviour
{
    private bool isMirrored;

    private static ShotVariables Shot => ShotVariables.Instance;

    protected override void Initialize()
    {
        Shot.PowerBarLocation.Subscribe(this, Settle);
        Shot.PowerBarOrientation.Subscribe(this, Settle);
        Settle(0);
    }

    private void Settle(int setting)
    {
        bool isRightTaken = (PowerBarLocation)Shot.PowerBarLocation.Value == PowerBarLocation.Right
            && (PowerBarOrientation)Shot.PowerBarOrientation.Value == PowerBarOrientation.Vertical;
        // Mirroring twice leads back to the start, so it may run only when the side really
        // changes.
        if (isMirrored == isRightTaken) return;
        isMirrored = isRightTaken;
        // Mirrored anchors trade places: 0.8 to 1 becomes 0 to 0.2. The tuple reads both old
        // values before it writes either.
        UIRect rect = UIRect;
        (rect.AnchorMin, rect.AnchorMax) = (new Vector2(1 - rect.AnchorMax.X, rect.AnchorMin.Y), new Vector2(1 - rect.AnchorMin.X, rect.AnchorMax.Y));
        rect.Pivot = rect.Pivot with { X = 1 - rect.Pivot.X };
        rect.AnchoredPosition = rect.AnchoredPosition with { X = -rect.AnchoredPosition.X };
    }
}
