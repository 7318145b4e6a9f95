/*
 * Shows the coins of the login reward on the button and switches the whole object off while the
 * player is logged in. Initialize sets up both; a click opens the popup and starts no login
 * itself.
 */
using Engine.Interface;
using Game.Accounts.Facebook;
using Game.Localization;
using Game.UI.Buttons;
using Game.UI.Popups;

namespace Game.Accounts.Prompts;

/// <summary>Tells a guest what connecting earns, and opens the invitation. Others don't see it.</summary>
public sealed class FacebookConnectButton : ButtonBase
{
    [Field] private AwardFBRewardCommand awardRewardCommand;
    [Field] private Label displayText;
    [Field] private Popup facebookUpgradePopup;
    [Field] private FacebookLoginModule facebookLoginModule;

    protected override void Initialize()
    {
        base.Initialize();
        // The amount is 0 when no reward bundle is found.
        LocalizationKeys.SETTINGS_LOGIN_FACEBOOK_PRIZE.Setup(displayText, () => awardRewardCommand.GetRewardAmount());
        facebookLoginModule.FollowLogin(this, isLoggedIn => SceneObject.SetActive(!isLoggedIn));
    }

    protected override void OnButtonClicked()
    {
        base.OnButtonClicked();
        Popup.Open(facebookUpgradePopup);
    }
}
