namespace Engine.Animation;

public static class Damping
{
    /// <summary>
    /// Moves a value towards a target like a spring that never swings past it, in roughly <paramref name="smoothTime"/> seconds,
    /// and keeps the velocity for the next call.
    /// </summary>
    public static float Smooth(float current, float target, ref float velocity, float smoothTime, float step, float maximumSpeed = float.PositiveInfinity)
    {
        if (step <= 0) return current;
        smoothTime = Math.Max(0.0001f, smoothTime);
        float stiffness = 2 / smoothTime, farthest = maximumSpeed * smoothTime;
        float distance = Math.Clamp(current - target, -farthest, farthest);
        float nearTarget = current - distance;
        float push = (velocity + stiffness * distance) * step;
        float decay = MathF.Exp(-stiffness * step);
        float result = nearTarget + (distance + push) * decay;
        if (target > current == result > target)
        {
            velocity = 0;
            return target;
        }
        velocity = (velocity - stiffness * push) * decay;
        return result;
    }
}
