using System.Numerics;
using Engine.Drawing;
using Engine.Interface;
using Game.Matches;

namespace Game.Tutorial.Popups;

/// <summary>Has the guide stand where it and its words hide the fewest balls.</summary>
public sealed class GuidePlace : InterfaceBehaviour
{
    /// <summary>The places to choose from, the best first.</summary>
    [Field] private Vector2[] places = [];

    protected override void Activate()
    {
        if (MatchVariables.Instance.IsMatchRunning.Value) UIRect.AnchoredPosition = places.MinBy(CountBallsBelow);
    }

    private int CountBallsBelow(Vector2 place)
    {
        UIRect.AnchoredPosition = place;
        return MatchVariables.Instance.CurrentBalls.Values.Count(ball =>
            ball.IsInPlay() && UIRect.Rect.Contains(UIRect.InverseTransformPoint(Camera.Main.WorldToScreen(ball.Transform.Position)).AsVector2()));
    }
}
