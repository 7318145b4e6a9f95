/*
 * Turns drag events on a ball into respots on the current table. The cue is told when a drag
 * begins and ends, so that it can hide meanwhile.
 */
using System.Numerics;
using Engine.Interface;
using Game.Physics;

namespace Game.Matches.Arranging;

/// <summary>Follows the pointer to the nearest spot where the ball may lie.</summary>
public sealed class RearrangeableBall : Behaviour, IBeginDrag, IDrag, IEndDrag
{
    private Ball ball;

    private static MatchVariables Shared => MatchVariables.Instance;

    protected override void Initialize() => ball = GetComponent<Ball>();

    public void OnBeginDrag(PointerEvent pointer) => Shared.CurrentCue.Value?.OnMovingCueBallChanged(true);

    public void OnDrag(PointerEvent pointer)
    {
        Vector2 point = GameplayService.Instance.GameplayCamera.Value.ScreenToWorld(pointer.Position).AsVector2();
        // The table picks the final spot, so the ball may lie beside the pointer when the exact
        // point is taken.
        Shared.CurrentTable.Value.RespotBall(ball, point, RespotRule.FindBestFitConsiderBorder);
    }

    public void OnEndDrag(PointerEvent pointer) => Shared.CurrentCue.Value?.OnMovingCueBallChanged(false);
}
