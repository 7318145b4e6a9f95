using System.Numerics;
using Engine.Drawing;
using Engine.Interface;
using Game.Matches;

namespace Game.Tutorial.Popups;

/// <summary>Has the guide stand where it and its words hide the fewest balls, as near as may be to where it was authored.</summary>
public sealed class GuidePlace : InterfaceBehaviour
{
    private const float Step = 25;
    /// <summary>From a ball's middle to the nearest thing that may stand beside it.</summary>
    private const float Clearance = 22;

    /// <summary>Where it may stand, the best first.</summary>
    [Field] private float[] heights = [];
    [Field] private float leftmost;
    [Field] private float rightmost;
    [Field] private UIRect[] figures = [];

    private Vector2 home;
    /// <summary>The bubble grows with its words, which come a little later.</summary>
    private float placedForHeight;

    protected override void Initialize() => home = UIRect.AnchoredPosition;
    protected override void Activate() => placedForHeight = -1;

    protected override void LateUpdate()
    {
        float height = 0;
        foreach (UIRect figure in figures) height += figure.Height;
        if (height == placedForHeight || !MatchVariables.Instance.IsMatchRunning.Value) return;
        placedForHeight = height;
        UIRect.AnchoredPosition = Places().MinBy(CountBallsBelow);
    }

    private IEnumerable<Vector2> Places() =>
        from y in heights
        from x in Enumerable.Range(0, (int)((rightmost - leftmost) / Step) + 1).Select(i => leftmost + i * Step).OrderBy(x => Math.Abs(x - home.X))
        select new Vector2(x, y);

    private int CountBallsBelow(Vector2 place)
    {
        UIRect.AnchoredPosition = place;
        return MatchVariables.Instance.CurrentBalls.Values.Count(ball =>
            ball.IsInPlay() && figures.Any(figure => IsNear(figure, Camera.Main.WorldToScreen(ball.Transform.Position))));
    }

    private static bool IsNear(UIRect figure, Vector3 point)
    {
        Vector2 outside = Vector2.Abs(figure.InverseTransformPoint(point).AsVector2() - figure.Rect.Center) - figure.Rect.Size / 2;
        return Vector2.Max(outside, Vector2.Zero).Length() < Clearance;
    }
}
