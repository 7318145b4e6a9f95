using Engine.Interface;
using Game.Accounts.Facebook;
using Game.UI.Popups;

namespace Game.Accounts.Prompts;

/// <summary>Lets a button open the invitation to connect. For who is connected it rests, or is gone.</summary>
public sealed class PlayerProfileFacebookButton : Behaviour
{
    [Field] private Button button;
    [Field] private FacebookLoginModule facebookLoginModule;
    [Field] private Popup facebookUpgradePopup;
    [Field] private bool hideOnLoggedIn;

    protected override void Initialize()
    {
        button.OnClick.Add(() => Popup.Open(facebookUpgradePopup));
        facebookLoginModule.FollowLogin(this, Show);
    }

    private void Show(bool isLoggedIn)
    {
        button.Interactable = !isLoggedIn;
        if (hideOnLoggedIn) button.SceneObject.SetActive(!isLoggedIn);
    }
}
