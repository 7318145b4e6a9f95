using System.Collections;
using Engine.Animation;
using Engine.Drawing;
using Engine.Interface;
using Game.Audio;
using Game.States;
using Game.Variables;

namespace Game.UI.Popups;

/// <summary>
/// A window above the screen that belongs to a state. It is opened from its template and exists until it is closed.
/// While it fades it takes no clicks. Who overrides a hook calls the base.
/// </summary>
public class Popup : InterfaceBehaviour, IOnStateHandleOrderChanged
{
    /// <summary>Seconds that a popup takes to appear or to vanish.</summary>
    public const float FadeDuration = 0.15f;
    private const float SecondsForLatePress = 0.5f;
    /// <summary>Lifts popups above the screens of a running match.</summary>
    private const int OrderInMatch = 10;

    [Field] private StateIdentifier stateIdentifier;
    [Field] private bool manualCanvasSortOrder;
    /// <summary>For a popup in which the second press of a double-click, meant for what lay there before, would cost or skip something.</summary>
    [Field] private bool ignoresLatePress;
    [Field(Optional = true)] private CameraVariable mainCamera;

    private CanvasGroup canvasGroup;
    private Routine inputBlock, appearance;
    private bool isOpen, hasAppeared;
    private Action whenGone;

    /// <summary>Raised once, when the popup has vanished.</summary>
    public event Action OnPopupClosedEvent;

    public StateIdentifier StateIdentifier => stateIdentifier;
    public CanvasGroup CanvasGroup => canvasGroup != null ? canvasGroup : canvasGroup = FindCanvasGroup();

    /// <summary>Whether the state waits until the popup has faded out. Otherwise it closes at once, and the popup fades afterwards.</summary>
    protected virtual bool UseCustomExit => true;

    /// <summary>Whether the last click was meant for this popup, and not for what lies below one that lets clicks through.</summary>
    private bool WasClicked => CanvasGroup.BlocksPointer && EventSystem.LastClicked?.GetComponentInParent<Popup>(true) == this;

    /// <summary>Opens the popup of a template, unless it is open.</summary>
    /// <returns>The time until the popup is gone. It is over at once, or later, if none will come.</returns>
    public static Lifetime Open(Popup template) => Open<Popup>(template, null);

    /// <inheritdoc cref="Open(Popup)"/>
    /// <param name="template">The popup to copy.</param>
    /// <param name="onOpened">Gets the popup, at once or when its state may open.</param>
    public static Lifetime Open<T>(T template, Action<T> onOpened) where T : Popup
    {
        StateIdentifier state = template.stateIdentifier;
        if (!state.IsOpen) return PendingPopup.Open(template, copy => onOpened?.Invoke((T)copy));
        T present = FindCopy<T>(state);
        if (present != null && !present.isOpen) return present.OpenAgain(() => Open(template, onOpened));
        onOpened?.Invoke(present);
        return present == null ? Lifetime.Over : present.Life;
    }

    /// <summary>Steps of a routine that open a popup and end when the player has closed it.</summary>
    public static IEnumerator OpenUntilClosed(Popup template)
    {
        Open(template);
        while (IsOpen(template)) yield return null;
    }

    public static void Close(Popup template)
    {
        Popup copy = IsOpen(template) ? FindCopy<Popup>(template.stateIdentifier) : null;
        if (copy != null) copy.ClosePopup();
    }

    public static bool IsOpen(Popup template) => template.stateIdentifier.IsOpen;

    public void Open() => Open(this);

    /// <summary>Called when the popup opens: the place to fill it.</summary>
    public virtual void ShowPopup() => ShowPopup(null);

    /// <param name="onShown">Called when it has appeared.</param>
    /// <param name="duration">Zero to be there at once; else it takes the usual time.</param>
    /// <param name="shouldEnable">Whether it can then be used.</param>
    public virtual void ShowPopup(Action onShown, float duration = FadeDuration, bool shouldEnable = true)
    {
        if (isOpen) return;
        isOpen = true;
        DisablePopup();
        if (ignoresLatePress) DisableInputForSeconds(SecondsForLatePress);
        AudioEvents.PopupIn.Trigger(1);
        if (duration > 0) appearance = StartRoutine(Appear());
        else Finish();

        IEnumerator Appear()
        {
            CanvasGroup.Alpha = 0;
            yield return null;
            do yield return null; // unseen, it lays out its texts and has its pictures drawn
            while (Pictures.AreBeingDrawn);
            Fade(0, 1, FadeDuration, Ease.QuadOut, Finish);
        }

        void Finish()
        {
            hasAppeared = true;
            if (shouldEnable && inputBlock == null) EnablePopup();
            onShown?.Invoke();
        }
    }

    public virtual void ClosePopup() => ClosePopup(null);

    /// <param name="onClosed">Called when it has vanished.</param>
    /// <param name="duration">Seconds that it takes to fade out.</param>
    public virtual void ClosePopup(Action onClosed, float duration = FadeDuration)
    {
        if (!isOpen) return;
        isOpen = false;
        DisablePopup();
        if (WasClicked) EventSystem.IgnoreSecondPress();
        AudioEvents.PopupOut.Trigger(1);
        StopRoutine(appearance);
        Fade(CanvasGroup.Alpha, 0, duration, Ease.QuadIn, () => Vanish(onClosed));
    }

    public virtual void EnablePopup() => CanvasGroup.Interactable = true;

    public virtual void DisablePopup()
    {
        StopRoutine(inputBlock);
        inputBlock = null;
        CanvasGroup.Interactable = false;
    }

    /// <summary>Keeps the player from pressing anything here for a while.</summary>
    public void DisableInputForSeconds(float seconds)
    {
        DisablePopup();
        inputBlock = StartRoutine(EnableLater());

        IEnumerator EnableLater()
        {
            yield return new WaitSeconds(seconds);
            inputBlock = null;
            if (hasAppeared) EnablePopup();
        }
    }

    public void OnOrderChanged(int order)
    {
        if (manualCanvasSortOrder || stateIdentifier.Root) return;
        Canvas.SortingOrder = StateIdentifiers.GameplayState.IsOpen ? order + OrderInMatch : order;
    }

    protected override void Initialize()
    {
        stateIdentifier.SetStateSceneObject(SceneObject);
        StateMachine.SubscribeToStateExit(stateIdentifier, ClosePopup);
        if (UseCustomExit) stateIdentifier.RegisterCustomExitBehaviour(ClosePopup);
        if (ignoresLatePress) stateIdentifier.Subscribe(this, StateEventType.OnEnterForeground, OnEnterForeground);
    }

    protected override void Teardown()
    {
        StateMachine.UnsubscribeToStateExit(stateIdentifier, ClosePopup);
        if (UseCustomExit) stateIdentifier.UnregisterCustomExitBehaviour(ClosePopup);
    }

    protected override void Activate()
    {
        if (mainCamera == null) return;
        mainCamera.Follow(WhileActive, ShowIn);
    }

    private void OnEnterForeground()
    {
        if (CanvasGroup.Interactable) DisableInputForSeconds(SecondsForLatePress);
    }

    private static T FindCopy<T>(StateIdentifier state) where T : Popup =>
        state.StateSceneObject == null ? null : state.StateSceneObject.GetComponent<T>();

    /// <summary>Waits until this popup, which is going, has vanished. If its scene takes it first, no other follows.</summary>
    private Lifetime OpenAgain(Func<Lifetime> open)
    {
        Lifetime next = new(), opened = Lifetime.Over;
        whenGone += () => opened = open();
        Life.AtEnd(() => opened.AtEnd(next.End));
        return next;
    }

    private void ShowIn(Camera camera) => Canvas.Camera = camera;

    private CanvasGroup FindCanvasGroup()
    {
        CanvasGroup present = GetComponent<CanvasGroup>();
        return present != null ? present : SceneObject.AddComponent<CanvasGroup>();
    }

    private void Fade(float from, float to, float duration, Ease ease, Action onEnd)
    {
        Tween.KillAll(CanvasGroup);
        CanvasGroup.Alpha = from;
        CanvasGroup.FadeTo(to, duration).WithEase(ease).OnComplete(onEnd);
    }

    private void Vanish(Action onClosed)
    {
        Guard.Call(onClosed);
        Action listeners = OnPopupClosedEvent;
        OnPopupClosedEvent = null;
        Guard.CallEach(listeners);
        // A popup that was opened again while this one faded has the state for itself.
        if (stateIdentifier.StateSceneObject == SceneObject) stateIdentifier.Exit(customExit: true);
        Destroy(SceneObject);
        Guard.CallEach(whenGone);
    }
}
