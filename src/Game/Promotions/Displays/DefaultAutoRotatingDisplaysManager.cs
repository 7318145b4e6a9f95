using System.Collections;
using Engine.Animation;
using Engine.Interface;

namespace Game.Promotions.Displays;

/// <summary>Lets displays come and go by their own animators, whose graphs know two triggers and have an <see cref="ExitStateMachine"/>.</summary>
public class DefaultAutoRotatingDisplaysManager : PromotionComponentManager
{
    internal const string ExitEnded = "ExitEnded";
    private const string EntranceTrigger = "EntranceTrigger", ExitTrigger = "ExitTrigger";

    public override void ShowDisplay(SceneObject display)
    {
        Place(display);
        ((UIRect)display.Transform).Stretch();
        if (display.GetComponent<Animator>() is { } animator) animator.SetTrigger(EntranceTrigger);
        else Log.Error("Instantiate object animator is null");
    }

    public override void RemoveDisplay(SceneObject display) => display.SetActive(false);

    /// <summary>Steps that end when the display has made its exit. Whoever takes over from them waits for the same one.</summary>
    public IEnumerator PlayExit(SceneObject display)
    {
        if (display.GetComponent<Animator>() is not { } animator) yield break;
        (display.GetComponent<CanvasGroup>() ?? display.AddComponent<CanvasGroup>()).BlocksPointer = false;
        animator.SetTrigger(ExitTrigger);
        while (animator != null && !animator.GetBool(ExitEnded)) yield return null;
    }
}

/// <summary>Belongs on the state in which a display makes its exit, and tells when that is over.</summary>
[Fields]
public sealed class ExitStateMachine : StateHook
{
    public override void Left(Animator animator) => animator.SetBool(DefaultAutoRotatingDisplaysManager.ExitEnded, true);
}
