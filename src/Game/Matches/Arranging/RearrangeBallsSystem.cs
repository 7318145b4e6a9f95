using Game.Matches.TargetPockets;
using Game.Physics;

namespace Game.Matches.Arranging;

/// <summary>Lets a designer drag the balls of a running level to new places.</summary>
public sealed class RearrangeBallsSystem : Behaviour
{
    private Ball[] knowBalls = [];
    private bool isEnabled;
    private int usualMask;

    private static GameplayService Gameplay => GameplayService.Instance;

    public void EnableRearrange()
    {
        if (isEnabled) return;
        isEnabled = true;
        knowBalls = [.. Loaded.All<Ball>().Where(ball => ball.SceneObject.IsActiveInHierarchy)];
        foreach (Ball ball in knowBalls)
        {
            if (ball.Type == BallType.Virtual) ball.SceneObject.SetActive(false);
            else ball.SceneObject.AddComponent<RearrangeableBall>();
        }
        // Presses reach the balls instead of the cue.
        usualMask = Gameplay.GameplayRaycaster.EventMask;
        Gameplay.GameplayRaycaster.EventMask = Gameplay.RearrangeBallsLayerMask;
        Gameplay.TargetPocket.ClearCachedVariables();
    }

    public void DisableRearrange()
    {
        if (!isEnabled) return;
        isEnabled = false;
        foreach (Ball ball in knowBalls)
        {
            if (ball.Type == BallType.Virtual) ball.SceneObject.SetActive(true);
            else Destroy(ball.GetComponent<RearrangeableBall>());
        }
        Gameplay.GameplayRaycaster.EventMask = usualMask;
        Gameplay.TargetPocket.GetTargetPocket(PocketSelection.First);
        Gameplay.TargetPocket.ShowHighlightFx();
    }
}
