using Engine.Animation;
using Engine.Interface;

namespace Game.UI.Frames;

/// <summary>A title on a ribbon that unrolls, and rolls up again when it is told to.</summary>
public sealed class Ribbon : Behaviour
{
    [Field] private Label title;
    [Field] private Label subTitle;

    private Animator animator;
    private Action onEnterAnimationEndCallback;

    public void SetTitleAndSubtitle(string titleText, string subTitleText)
    {
        title.Text = titleText;
        subTitle.Text = subTitleText;
    }

    /// <summary>Has an action called when the ribbon has unrolled.</summary>
    public void SetOnCompleteCallback(Action action) => onEnterAnimationEndCallback = action;

    public void PlayLeaveAnimation() => animator.SetTrigger("Leave");

    /// <summary>Called by the animation.</summary>
    public void OnEnterAnimationEnd() => onEnterAnimationEndCallback?.Invoke();

    protected override void Initialize() => animator = GetComponent<Animator>();
}
