/*
 * Switches a running level in and out of a mode in which balls can be dragged. Turning it on gives
 * each ball that is not virtual a RearrangeableBall and the camera a raycaster for balls, and
 * turns the cue's input off. Turning it off undoes this from the references kept, then works out
 * the target pocket anew for the changed layout.
 */
using Engine.Interface;
using Game.Debug;
using Game.Matches.TargetPockets;
using Game.Physics;

namespace Game.Matches.Arranging;

/// <summary>Lets a designer drag the balls of a running level to new places.</summary>
[DebuggableClass("Rearrange Balls")]
public sealed class RearrangeBallsSystem : Behaviour
{
    /// <summary>
    /// Kept from switching on until switching off, because the virtual balls are inactive by then
    /// and a new search for active balls would miss them.
    /// </summary>
    private Ball[] knowBalls = [];
    private SceneObject cueInput;
    /// <summary>
    /// Its presence means that the mode is on, which keeps a repeated toggle from adding components
    /// twice or removing them twice.
    /// </summary>
    private ColliderRaycaster ballInput;

    private static TargetPocketSystem TargetPocket => GameplayService.Instance.TargetPocket;

    [DebuggableAction("Toggle On", "r")]
    public void EnableRearrange()
    {
        if (ballInput != null) return;
        knowBalls = [.. Loaded.All<Ball>().Where(ball => ball.SceneObject.IsActiveInHierarchy)];
        foreach (Ball ball in knowBalls)
        {
            if (ball.Type == BallType.Virtual) ball.SceneObject.SetActive(false);
            else ball.SceneObject.AddComponent<RearrangeableBall>();
        }
        // Presses reach the balls instead of the cue.
        cueInput = SceneObject.FindWithTag("CueInput");
        if (cueInput != null) cueInput.SetActive(false);
        ballInput = GameplayService.Instance.GameplayCamera.Value.SceneObject.AddComponent<ColliderRaycaster>();
        ballInput.EventMask = Layers.MaskOf("Ball");
        // The pocket found so far and its views belong to the old positions, so they go before the
        // first ball moves.
        TargetPocket.ClearCachedVariables();
        TargetPocket.Views.Clear();
    }

    [DebuggableAction("Toggle Off", "#r")]
    public void DisableRearrange()
    {
        if (ballInput == null) return;
        foreach (Ball ball in knowBalls)
        {
            if (ball.Type == BallType.Virtual) ball.SceneObject.SetActive(true);
            else Destroy(ball.GetComponent<RearrangeableBall>());
        }
        Destroy(ballInput);
        if (cueInput != null) cueInput.SetActive(true);
        TargetPocket.GetTargetPocket(PocketSelection.First);
        TargetPocket.ShowHighlightFx();
    }
}
