/*
 * Each late update shrinks a ball in a pocket a little further, and puts any other back to full
 * size at once.
 */
using System.Numerics;

namespace Game.Physics.Visuals;

/// <summary>Lets a captured ball grow smaller as it falls.</summary>
public sealed class SinkingBall : Behaviour
{
    [Field] private float depth = 0.2f;
    [Field] private float seconds = 0.25f;

    private Ball ball;

    protected override void Initialize() => ball = GetComponent<Ball>();

    protected override void LateUpdate()
    {
        float scale = Transform.LocalScale.X;
        // With the defaults the scale drops by 0.8 a second, so it reaches its floor of 0.8 after
        // 0.25 seconds.
        float next = ball.IsInPocket() ? MathF.Max(1 - depth, scale - Time.Delta * depth / seconds) : 1;
        if (next != scale) Transform.LocalScale = new Vector3(next, next, 1);
    }
}
