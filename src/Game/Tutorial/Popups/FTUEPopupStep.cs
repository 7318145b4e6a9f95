using System.Collections;
using Engine.Animation;
using Engine.Input;
using Engine.Interface;
using Game.Core;

namespace Game.Tutorial.Popups;

/// <summary>One step of a tutorial. It fades in, keeps its buttons back for a while, and fades out.</summary>
public class FTUEPopupStep : InterfaceBehaviour
{
    [Field] private float blockedInputSeconds;
    [Field] private float fadeTime = 0.15f;
    [Field] private CanvasGroup[] buttonsCanvasGroup = [];
    /// <summary>For a step that takes no presses itself: it gives way to the player's next one, which does what it always does.</summary>
    [Field] private bool endsAtAnyPress;

    private FTUEPopup popup;
    /// <summary>As authored: whether presses land here, and not on what lies below.</summary>
    private bool? takesPresses;

    /// <summary>Lasts from showing until the step begins to hide.</summary>
    protected Lifetime Shown { get; private set; }

    private CanvasGroup Group => this.GetOrAddComponent<CanvasGroup>();

    public void ShowStep(FTUEPopup owner)
    {
        popup = owner;
        Shown = new();
        SceneObject.SetActive(true);
        Group.Alpha = 0;
        FadeIn(Group);
        Shown.AtEnd(StartRoutine(DisableInputForTime()).Stop);
        OnShown();
    }

    /// <summary>Asked again while it fades, only the later action follows.</summary>
    public void HideStep(Action endAction)
    {
        Shown.End();
        popup.DisablePopup();
        Tween.KillAll(Group);
        Group.FadeTo(0, fadeTime).OnComplete(() =>
        {
            SceneObject.SetActive(false);
            endAction();
        });
    }

    public virtual void NextStep() => popup.NextStep();
    public virtual void PreviousStep() => popup.PreviousStep();
    public void GoToStep(int index) => popup.ShowStep(index);
    public void FadeIn(CanvasGroup group) => group.FadeTo(1, fadeTime);

    /// <summary>What a kind of step does as it shows. What it begins, it ends with <see cref="Shown"/>.</summary>
    protected virtual void OnShown() { }

    protected override void Deactivate() => Shown?.End();

    private IEnumerator DisableInputForTime()
    {
        popup.DisablePopup();
        takesPresses ??= Group.BlocksPointer;
        Group.BlocksPointer = takesPresses.Value || blockedInputSeconds > 0; // or the table would get them
        foreach (CanvasGroup buttons in buttonsCanvasGroup) buttons.Alpha = blockedInputSeconds > 0 ? 0 : 1;
        yield return new WaitSeconds(Math.Max(0, blockedInputSeconds - fadeTime));
        foreach (CanvasGroup buttons in buttonsCanvasGroup) FadeIn(buttons);
        Group.BlocksPointer = takesPresses.Value;
        popup.EnablePopup();
        if (!endsAtAnyPress) yield break;
        while (!Input.AnyPressed) yield return null;
        NextStep();
    }
}

/// <summary>Has the step beside it go on by itself after a while.</summary>
public sealed class FTUETimedStep : Behaviour
{
    [Field] private float duration = 2;

    protected override void Activate() => WhileActive.AtEnd(Tween.Call(duration, GetComponent<FTUEPopupStep>().NextStep).Kill);
}
