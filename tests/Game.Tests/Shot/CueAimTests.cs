/*
 * Checks how the cue's angle follows a finger that moves around the ball or straight at it. The
 * ball lies at the origin, and fingers are given as a distance and an angle from there. Each path
 * is fed in small steps, every one with the point before it, after a call that begins the aim.
 */
using System.Numerics;
using Game.Shot;
using Xunit;

namespace Game.Tests.Shot;

public class CueAimTests
{
    /// <summary>
    /// xUnit makes a new instance of the class for every case, so each starts from an untouched
    /// aim.
    /// </summary>
    private readonly CueAim aim = new();

    [Theory]
    [InlineData(0, 2)]
    [InlineData(40, 1.2727)]
    [InlineData(100, 1)]
    [InlineData(200, 0.8022)]
    [InlineData(300, 0.5)]
    public void TheCueTurnsFasterTowardsNearTargets(float distance, double speed) => Assert.Equal(speed, CueAim.SpeedAt(distance), 0.0001);

    /// <summary>A quarter turn of the finger around the ball is a quarter turn of the cue, wherever the finger started.</summary>
    [Theory]
    [InlineData(false, 90)]
    [InlineData(true, 27)]
    public void TheCueTurnsWithTheFinger(bool isOnBall, double degrees)
    {
        // From 200 to 290 degrees, 50 away, in steps of one degree. On the ball only 0.3 of the
        // turn is passed on, hence 27.
        Follow(Enumerable.Range(0, 91).Select(step => At(50, 200 + step)), isOnBall);
        Assert.Equal(degrees, float.RadiansToDegrees(aim.Angle), 0.01);
    }

    /// <summary>There the angle around the ball says nothing, and would jump.</summary>
    [Theory]
    [InlineData(-1)]
    [InlineData(1)]
    public void AFingerGoingStraightToTheBallKeepsTheCueTurning(int sense)
    {
        // A sweep of 19 degrees gives the cue a sense of turning before the finger heads for the
        // ball.
        Follow(Enumerable.Range(0, 20).Select(step => At(80, sense * step)));
        float turned = Signed(aim.Angle);
        Vector2 reached = At(80, sense * 19), inwards = -Vector2.Normalize(reached);
        List<float> angles = [];
        for (int step = 1; step < 30; step++)
        {
            // Each step goes 2 further in: 29 of them lead from 80 away to 22.
            aim.Follow(Vector2.Zero, reached + inwards * (step - 1) * 2, reached + inwards * step * 2, 100, false, 1);
            angles.Add(Signed(aim.Angle) * sense);
        }
        Assert.True(aim.IsInCorridor);
        Assert.All(angles.Zip(angles.Skip(1)), static pair => Assert.InRange(pair.Second - pair.First, -0.00001f, 1)); // rounding differs between machines
        // In radians: the way inwards must add a visible turn, but no jump.
        Assert.InRange(angles[^1], turned * sense + 0.1f, turned * sense + 1);
    }

    private void Follow(IEnumerable<Vector2> way, bool isOnBall = false)
    {
        Vector2 last = way.First();
        aim.Begin(Vector2.Zero, last);
        foreach (Vector2 point in way)
        {
            aim.Follow(Vector2.Zero, last, point, 100, isOnBall, 1);
            last = point;
        }
    }

    /// <summary>
    /// Brings an angle to between minus and plus half a turn, so that 350 degrees become -10 and
    /// differences across zero stay small.
    /// </summary>
    private static float Signed(float angle) => MathF.IEEERemainder(angle, MathF.Tau);

    private static Vector2 At(float distance, float degrees)
    {
        (float y, float x) = MathF.SinCos(float.DegreesToRadians(degrees));
        return new Vector2(x, y) * distance;
    }
}
