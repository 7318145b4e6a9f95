using System.Collections;
using System.Numerics;
using Engine.Animation;
using Engine.Drawing;
using Engine.Interface;
using Game.Matches;
using Game.Matches.TargetPockets;
using Game.Physics;
using Game.Physics.Simulation;
using Game.Shot;
using Game.Variables;
using Game.Variables.Commands;

namespace Game.Tutorial.FirstLevel;

/// <summary>Turn the cue: a finger swings it to and fro, until the player takes over.</summary>
public sealed class FTUETutorialStep1 : ShotLessonStep
{
    [Field] private ScriptableEvent movedCueWithTapToAim;
    [Field] private UIRect finger;
    /// <summary>How far below the cue's line the finger stays, on the table.</summary>
    [Field] private float fingerYOffset = 10;
    /// <summary>The angles between which the cue swings. It rests at the goal.</summary>
    [Field] private float goalEulerZ = 17.35f, lowerTargetEulerZ = -5;
    [Field] private float moveArcDuration = 2;
    [Field] private float waitOnTarget = 2;

    private bool dismissedByTap;

    protected override void OnShown()
    {
        GameplayService.Instance.TargetPocket.GetTargetPocket(PocketSelection.First);
        PowerBar.HideFrame();

        float startAngle = Shot.CurrentCueAngle.Value;
        finger.Position = GetFingerPosition(startAngle);
        dismissedByTap = false;
        Shown.AtEnd(StartRoutine(Swing()).Stop);
        Shown.AtEnd(() =>
        {
            Tween.KillAll(finger);
            if (!dismissedByTap) Cue?.TurnTo(startAngle);
        });

        Shot.IsMovingCue.Subscribe(Shown, OnMoveCueChange);
        movedCueWithTapToAim.Subscribe(Shown, OnTap);
    }

    private IEnumerator Swing()
    {
        while (true)
        {
            yield return SwingTo(goalEulerZ);
            yield return new WaitSeconds(waitOnTarget);
            yield return SwingTo(lowerTargetEulerZ);
        }
    }

    private Tween SwingTo(float degrees)
    {
        Cue.SetRotation(degrees, moveArcDuration);
        return finger.MoveTo(GetFingerPosition(degrees), moveArcDuration).WithEase(Ease.Linear);
    }

    /// <summary>Where the cue's line crosses the upright that the finger moves on.</summary>
    private Vector3 GetFingerPosition(float degrees)
    {
        Vector3 cue = Cue.Transform.Position;
        float x = Camera.Main.ScreenToWorld(finger.Position.AsVector2()).X, y = cue.Y + (x - cue.X) * MathF.Tan(float.DegreesToRadians(degrees));
        return Camera.Main.WorldToScreen(new(x, y - fingerYOffset, 0)) with { Z = 0 };
    }

    private void OnMoveCueChange(bool isMoving)
    {
        if (isMoving) NextStep();
    }

    private void OnTap()
    {
        dismissedByTap = true;
        NextStep();
    }
}

/// <summary>Aim at a ball. After a miss the lesson goes on from here.</summary>
public sealed class FTUETutorialStep2 : ShotLessonStep
{
    [Field] private BoolVariable hasMissedBall;
    [Field] private BoolVariable hasPottedCueBall;
    /// <summary>Three texts, of which one shows.</summary>
    [Field] private SceneObject firstTime, miss, potted;

    private static Table Table => Shared.CurrentTable.Value;
    private static Ball CueBall => Shared.CueBall.Value;

    /// <summary>Whether the line reaches a ball. In a single degree alone, no hand would find it.</summary>
    private static bool CanAimAtBall => Enumerable.Range(0, 360).Count(static degrees =>
        Table.PredictFirstContact(CueBall, PlaneMath.PointInCircle(float.DegreesToRadians(degrees), 1)).Kind == ContactKind.Ball) > 1;

    protected override void OnShown()
    {
        potted.SetActive(hasPottedCueBall.Value);
        miss.SetActive(hasMissedBall.Value && !hasPottedCueBall.Value);
        firstTime.SetActive(!potted.IsActive && !miss.IsActive);
        if (CanAimAtBall) PowerBar.HideFrame();
        else LayInTheOpen();
        Shot.IsAimingAtLegalBall.Follow(Shown, OnBallAimChange);
    }

    /// <summary>Takes the cue ball out of a pocket's jaws, to which every miss would bring it back, and points it at a ball.</summary>
    private static void LayInTheOpen()
    {
        Table.RespotBall(CueBall, Table.TableProperties.GetCenterSpot(), RespotRule.FindBestFit);
        CueBall.GetComponent<BallSpawner>().Appear();
        Cue.Prepare();
        Cue.LookAt(Shared.CurrentTargetBalls.Values[0].Position);
    }

    private void OnBallAimChange(bool isAtBall)
    {
        if (isAtBall) NextStep();
    }
}
