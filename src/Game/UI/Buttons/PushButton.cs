/*
 * Animates a button's face between released and pressed, and dims its content while disabled.
 * OnStateChanged starts a tween that feeds Press, and pressed keeps the latest amount, so a press
 * cut short is reversed from where the face stands. OnStateCleared drops the tween and releases
 * the face at once.
 */
using Engine.Animation;
using Engine.Drawing;
using Engine.Interface;

namespace Game.UI.Buttons;

/// <summary>A button whose face gives way under the finger. The area that takes presses stays where it is.</summary>
public sealed class PushButton : Button
{
    private const float PressedScale = 0.96f, Depth = 6, PressSeconds = 0.08f, ReleaseSeconds = 0.14f, DisabledAlpha = 0.6f;

    [Field] private Image face;
    /// <summary>The label and icon on the face.</summary>
    [Field] private CanvasGroup content;
    [Field(Optional = true)] private Sprite disabledSprite;

    private Sprite usualSprite;
    private float pressed;
    private bool isShownPressed;

    protected override void Initialize() => usualSprite = face.Sprite;

    protected override void OnStateChanged(SelectionState state, bool instant)
    {
        ShowDisabled(state == SelectionState.Disabled);
        // Every state but Pressed counts as released, so going from normal to disabled starts no
        // tween; ShowDisabled therefore has to run before this return.
        if (isShownPressed == (state == SelectionState.Pressed)) return;
        isShownPressed = !isShownPressed;
        Tween.KillAll(face);
        if (isShownPressed) Tween.Value(pressed, 1, PressSeconds, Press).WithEase(Ease.QuadOut).OwnedBy(face);
        else Tween.Value(pressed, 0, ReleaseSeconds, Press).WithEase(Ease.BackOut).OwnedBy(face);
    }

    protected override void OnStateCleared()
    {
        Tween.KillAll(face);
        isShownPressed = false;
        Press(0);
    }

    private void Press(float amount)
    {
        pressed = amount;
        // At 1 the face is scaled to 0.96 and lowered by 6, at 0.5 to 0.98 and by 3. The release
        // easing overshoots below 0, which briefly makes the face larger than normal.
        face.UIRect.LocalScale = new(1 - (1 - PressedScale) * amount);
        face.UIRect.AnchoredPosition = new(0, -Depth * amount);
    }

    private void ShowDisabled(bool disabled)
    {
        if (disabledSprite != null) face.Sprite = disabled ? disabledSprite : usualSprite;
        content.Alpha = disabled ? DisabledAlpha : 1;
    }
}
