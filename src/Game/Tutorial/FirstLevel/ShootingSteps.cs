using System.Collections;
using Engine.Animation;
using Engine.Interface;
using Game.Core;
using Game.Shot;
using Game.Variables.Commands;

namespace Game.Tutorial.FirstLevel;

/// <summary>Set the power: a hand pulls the bar's grip again and again, and arrows mark its way.</summary>
public sealed class FTUETutorialStep3 : ShotLessonStep
{
    [Field] private ScriptableEvent startDraggingPowerBar;
    [Field] private ScriptableEvent startCueFrameGlow;
    /// <summary>Stands in a rectangle that reaches from the grip's rest down to its lowest place.</summary>
    [Field] private UIRect hand;
    [Field] private Image[] arrows = [];
    [Field] private float powerMoveDuration = 2.5f;
    /// <summary>Between which shares of its way the grip moves; 1 is at rest.</summary>
    [Field] private float initialPercentage = 0.975f, stopPercentage = 0.05f;
    [Field] private float arrowFadeDuration = 0.3f;
    [Field] private int waitShotIndex = 5;

    protected override void OnShown()
    {
        PowerBar.ShowFrame();
        startCueFrameGlow.Trigger();
        Shown.AtEnd(StartRoutine(AnimatePower()).Stop);
        Shot.IsAimingAtLegalBall.Subscribe(Shown, OnBallAimChange);
        startDraggingPowerBar.Subscribe(Shown, OnDragStarted);
        Shared.OngoingShot.Subscribe(Shown, OngoingChanged);

        // The player may have been quicker than the step.
        if (Shared.OngoingShot.Value) GoToStep(waitShotIndex);
        else if (Shot.IsDraggingCueFrame.Value) NextStep();
        else OnBallAimChange(Shot.IsAimingAtLegalBall.Value);
        if (Shared.OngoingShot.Value) PowerBar.HideFrame();
    }

    private IEnumerator AnimatePower()
    {
        yield return null;
        for (float place = initialPercentage; ; place = place < stopPercentage ? initialPercentage : place - Time.Delta / powerMoveDuration)
        {
            PowerBar.SetVisualForce(place, updateSwing: false);
            hand.AnchorMin = hand.AnchorMax = new(0.5f, place);
            UpdateArrows(place);
            yield return null;
        }
    }

    private void UpdateArrows(float place)
    {
        int visible = (int)((1 - place) * arrows.Length) - 1;
        for (int i = 0; i < arrows.Length; i++)
        {
            Image arrow = arrows[i];
            if (arrow.SceneObject.IsActive == i < visible) continue;
            arrow.SceneObject.SetActive(i < visible);
            arrow.SetAlpha(0);
            Tween.KillAll(arrow);
            if (i < visible) arrow.FadeTo(1, arrowFadeDuration);
        }
    }

    private void OnDragStarted()
    {
        PowerBar.SetVisualForce(1, updateSwing: false);
        NextStep();
    }

    private void OngoingChanged(bool isOngoing)
    {
        if (isOngoing) NextStep();
    }

    private void OnBallAimChange(bool isAtBall)
    {
        if (isAtBall) return;
        PowerBar.HideFrame();
        PreviousStep();
    }
}

/// <summary>Let go: waits while the player holds the grip.</summary>
public sealed class FTUETutorialStep4 : ShotLessonStep
{
    [Field] private ScriptableEvent madeShot;
    [Field] private ScriptableEvent cancelShot;
    [Field] private ScriptableEvent stopCueFrameGlow;
    [Field] private int noAimStepIndex = 2;

    public override void NextStep()
    {
        base.NextStep();
        stopCueFrameGlow.Trigger();
    }

    public override void PreviousStep()
    {
        if (Shot.IsAimingAtLegalBall.Value) base.PreviousStep();
        else GoToStep(noAimStepIndex);
    }

    protected override void OnShown()
    {
        madeShot.Subscribe(Shown, NextStep);
        cancelShot.Subscribe(Shown, PreviousStep);
        if (Shot.IsDraggingCueFrame.Value) return;
        if (Shared.OngoingShot.Value) NextStep();
        else PreviousStep();
    }
}

/// <summary>The shot runs. After a pot the player goes on alone; a shot that is taken back leads to aiming again.</summary>
public sealed class FTUETutorialStep5 : ShotLessonStep
{
    [Field] private ScriptableEvent onRedoEnd;
    [Field] private int missShotStepIndex = 2;

    protected override void OnShown()
    {
        onRedoEnd.Subscribe(Shown, OnRedo);
        if (!Shared.OngoingShot.Value && !Shared.IsRedoTurnActive.Value) GoToStep(missShotStepIndex);
    }

    private void OnRedo()
    {
        TurnOffBall();
        GoToStep(missShotStepIndex);
    }

    /// <summary>Turns the cue to whichever side is free first. Still on its ball, it would pass for aimed already.</summary>
    private static void TurnOffBall()
    {
        float aimed = Shot.CurrentCueAngle.Value;
        for (int turn = 1; Shot.IsAimingAtLegalBall.Value && turn < 180; turn++)
        {
            Cue.TurnTo(aimed + turn);
            if (Shot.IsAimingAtLegalBall.Value) Cue.TurnTo(aimed - turn);
        }
    }
}
