using Engine.Interface;

namespace Game.UI.Popups;

/// <summary>A popup that fills the screen. Nothing is drawn behind it while it stands.</summary>
public class FullScreenPopup : Popup
{
    public override void ShowPopup() => ShowPopup(() => Canvas.HidesAllBelow = true);

    public override void ClosePopup(Action onClosed, float duration = FadeDuration)
    {
        Canvas.HidesAllBelow = false;
        base.ClosePopup(onClosed, duration);
    }
}
