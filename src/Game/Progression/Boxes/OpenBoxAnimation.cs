using Engine.Animation;
using Engine.Interface;
using Game.States;
using Game.UI.Buttons;
using Game.UI.Frames;
using Game.UI.Popups;
using Game.Variables;

namespace Game.Progression.Boxes;

/// <summary>The screen on which a box is tapped open and shows its cards. Boxes that come at the same time take turns.</summary>
public sealed class OpenBoxAnimation : Popup
{
    private enum States { WaitingStart, Starting, WaitingOnIdle, OpeningBox, ShowingPrizes, Finishing }

    [Field] private NonDrawingButton fullscreenButton;
    [Field] private Animator animator;
    [Field] private Ribbon ribbon;
    [Field] private Image boxImage, openBoxImage;
    [Field] private UIRect cardsContainer;
    /// <summary>Up from the tap that opens a box to the one that takes its cards away.</summary>
    [Field] private BoolVariable isBoxOpen;
    [Field] private OpenBoxAnimationCardBase imageCardTemplate, cueCardTemplate;
    // From one card of the fan to the next: the distance and the turn; and how far the second from the middle hangs down.
    [Field] private float cardDistance = 396, cardAngle = 7, cardDrop = 60;

    private readonly Queue<OpenBoxAnimationSettings> boxes = [];
    private States state;

    /// <summary>Lets the screen show a box, as soon as the dark sheet lies on top.</summary>
    public static void Queue(OpenBoxAnimation template, OpenBoxAnimationSettings box) => Open(template, screen => screen.Add(box));

    public override void ShowPopup() => ShowPopup(Drop);

    /// <summary>Called by the animation.</summary>
    public void OnAnimationReachedIdleState() => state = States.WaitingOnIdle;

    /// <summary>Called by the animation.</summary>
    public void OnAnimationReachedShowingPrizesState()
    {
        if (state == States.OpeningBox) state = States.ShowingPrizes;
    }

    /// <summary>Called by the animation.</summary>
    public void OnAnimationEnded()
    {
        boxes.Dequeue();
        if (!boxes.TryPeek(out OpenBoxAnimationSettings next))
        {
            ClosePopup();
            return;
        }
        Prepare(next);
        Drop();
    }

    protected override void Initialize()
    {
        base.Initialize();
        fullscreenButton.OnClicked += _ => OnTap();
        StateIdentifier.Subscribe(this, StateEventType.OnUserPressEscape, OnTap);
        Life.AtEnd(() => isBoxOpen.Value = false); // its scene may go before the last tap
    }

    private void Add(OpenBoxAnimationSettings box)
    {
        Log.Info($"{box}");
        boxes.Enqueue(box);
        if (boxes.Count == 1) Prepare(box);
    }

    private void Prepare(OpenBoxAnimationSettings box)
    {
        ribbon.SceneObject.SetActive(false);
        ribbon.SetTitleAndSubtitle(box.RibbonTitle, box.RibbonSubTitle);
        boxImage.Sprite = box.Visual.Sprite;
        openBoxImage.Sprite = box.Visual.OpenSprite;

        foreach (Transform former in cardsContainer.Children)
            Destroy(former.SceneObject);
        for (int i = 0; i < box.Cards.Length; i++)
        {
            float fromMiddle = i - (box.Cards.Length - 1) / 2f;
            OpenBoxAnimationCardBase card = Instantiate(box.Cards[i].CueIdentifier != "" ? cueCardTemplate : imageCardTemplate, cardsContainer);
            card.UIRect.AnchoredPosition = new(fromMiddle * cardDistance, -fromMiddle * fromMiddle * cardDrop);
            card.UIRect.LocalAngle = -fromMiddle * cardAngle;
            card.Show(box.Cards[i]);
        }
    }

    private void Drop()
    {
        state = States.Starting;
        ribbon.SceneObject.SetActive(true);
        animator.ResetTrigger("Skip");
        animator.SetBool("WaitPlayerInputOnIdle", true);
        animator.SetTrigger("Start");
    }

    private void OnTap()
    {
        switch (state)
        {
            case States.WaitingOnIdle:
                state = States.OpeningBox;
                isBoxOpen.Value = true;
                Guard.Call(boxes.Peek().OnUserStartCollect);
                ribbon.PlayLeaveAnimation();
                animator.SetBool("WaitPlayerInputOnIdle", false);
                break;
            case States.OpeningBox:
                state = States.ShowingPrizes;
                animator.SetTrigger("Skip");
                break;
            case States.ShowingPrizes:
                state = States.Finishing;
                Guard.Call(boxes.Peek().OnUserFinishCollect);
                isBoxOpen.Value = false;
                animator.SetTrigger("FinishAnimation");
                break;
        }
    }
}
