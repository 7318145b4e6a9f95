using Game.Matches;
using Game.Physics;

namespace Game.Presentation.PotCounters;

/// <summary>For whoever tunes the strip of an order: makes up an order and pots it ball by ball.</summary>
public sealed class PotGenericHUDTester : Behaviour
{
    /// <summary>The templates that an order is drawn from.</summary>
    [Field] private Ball[] ballTemplates = [];

    private Ball[] balls = [];
    private int currBalToPot;

    private static MatchVariables Shared => MatchVariables.Instance;

    public void RandomizeSequence()
    {
        Shared.CurrentBallSequence.Clear();
        Shared.PottedTargetBalls.Clear();
        Ball[] old = balls;
        balls = [.. Random.Shared.GetItems(ballTemplates, Random.Shared.Next(1, 10)).Select(template => Instantiate(template, Transform))];
        foreach (Ball ball in balls) ball.SceneObject.SetActive(false);
        Shared.CurrentBallSequence.SetValues(balls);
        foreach (Ball ball in old) Destroy(ball.SceneObject);
        currBalToPot = 0;
    }

    public void PotNextBall()
    {
        if (currBalToPot < balls.Length) Shared.PottedTargetBalls.AddValue(balls[currBalToPot++]);
    }

    protected override void Begin() => RandomizeSequence();
}
