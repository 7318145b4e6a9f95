using System.Numerics;
using Engine.Drawing;
using Engine.Interface;
using Game.Matches;

namespace Game.Tutorial.Popups;

/// <summary>
/// Has the guide stand on the rail, its words beside it or higher, where both hide the fewest balls, and the words the least
/// of blocks: as near as may be to where it was authored.
/// </summary>
public sealed class GuidePlace : InterfaceBehaviour
{
    private const float Step = 25;
    /// <summary>From a ball's middle to the nearest thing that may stand beside it.</summary>
    private const float Clearance = 22;

    [Field] private float leftmost;
    [Field] private float rightmost;
    /// <summary>How far the words may rise.</summary>
    [Field] private float highest;
    [Field] private UIRect words;
    [Field] private UIRect gull;
    [Field] private UIRect bubble;

    private Vector2 home;
    /// <summary>The bubble grows with its words.</summary>
    private float placedForHeight;

    protected override void Initialize() => home = UIRect.AnchoredPosition;
    protected override void Activate() => placedForHeight = -1;

    protected override void LateUpdate()
    {
        if (bubble.Height == placedForHeight || !MatchVariables.Instance.IsMatchRunning.Value) return;
        placedForHeight = bubble.Height;
        Stand(Places().MinBy(CountHidden));
    }

    private IEnumerable<(float X, float Rise)> Places() =>
        from x in Steps(leftmost, rightmost)
        from rise in Steps(0, highest)
        orderby Math.Abs(x - home.X) + rise
        select (x, rise);

    private static IEnumerable<float> Steps(float from, float to) => Enumerable.Range(0, (int)((to - from) / Step) + 1).Select(i => from + i * Step);

    private void Stand((float X, float Rise) place)
    {
        UIRect.AnchoredPosition = home with { X = place.X };
        words.AnchoredPosition = new(0, place.Rise);
    }

    private (int Balls, int Corners) CountHidden((float X, float Rise) place)
    {
        Stand(place);
        MatchVariables match = MatchVariables.Instance;
        return (match.CurrentBalls.Values.Count(ball => ball.IsInPlay() && (IsBelow(gull, ball.Position) || IsBelow(bubble, ball.Position))),
                match.CurrentTable.Value.TableProperties.GetCushions().Sum(cushion => cushion.Segments.Count(edge => IsBelow(bubble, edge.PointA))));
    }

    private static bool IsBelow(UIRect figure, Vector2 place)
    {
        Vector2 point = figure.InverseTransformPoint(Camera.Main.WorldToScreen(new(place, 0))).AsVector2();
        Vector2 outside = Vector2.Abs(point - figure.Rect.Center) - figure.Rect.Size / 2;
        return Vector2.Max(outside, Vector2.Zero).Length() < Clearance;
    }
}
