using Engine.Interface;
using Game.UI.Popups;

namespace Game.Promotions.Displays;

/// <summary>The root of an offer's layout for a <see cref="KRXSingleDisplayComponent"/>. It finds its state open, and fades in by itself.</summary>
public class PromoPopup : Popup
{
    [Field] private UIRect exitButtonParent;

    public UIRect ExitButtonParent => exitButtonParent;

    protected override bool UseCustomExit => false;

    protected override void Activate()
    {
        base.Activate();
        ShowPopup();
    }
}
