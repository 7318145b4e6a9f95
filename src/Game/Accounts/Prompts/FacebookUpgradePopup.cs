/*
 * Takes one login attempt from the click to the coins. OnConnectClicked disables the popup and
 * hands over to the session manager; a logout, cancel, failure or successful link then ends the
 * attempt through EndLogin, which enables it again. After a link the reward command decides
 * whether coins fly before the popup closes.
 */
using Engine.Interface;
using Game.Accounts.Sessions;
using Game.Localization;
using Game.UI.Flights;
using Game.UI.Marks;
using Game.UI.Popups;
using Game.Variables.Commands;

namespace Game.Accounts.Prompts;

/// <summary>Invites a guest to connect, rests while they do, and sends the welcome to the wallet.</summary>
public sealed class FacebookUpgradePopup : Popup
{
    private const int FlyingCoins = 10;
    private const string InvitingKey = "menu_fb_upgrade_subtitle", ConnectingKey = "menu_fb_upgrade_connecting", FailedKey = "menu_fb_upgrade_failed";

    [Field] private SessionManager sessionManager;
    [Field] private ScriptableEvent OnFacebookLogoutEvent;
    [Field] private ScriptableEvent OnFacebookCancelEvent;
    [Field] private ScriptableEvent OnFacebookFailureEvent;
    [Field] private AwardFBRewardCommand awardRewardCommand;
    [Field] private Label rewardstring;
    [Field] private LocalizedText headline;
    [Field] private ItemsMoveWithEmphasisAnimation moveWithEmphasisAnimation;

    private bool isLoggingIn;

    public void OnConnectClicked()
    {
        // One attempt at a time. The flag falls only in EndLogin, so each way a login can end has
        // to lead there.
        if (isLoggingIn) return;
        isLoggingIn = true;
        headline.LocalizationKey = ConnectingKey;
        DisablePopup();
        sessionManager.LoginWithReadPermissions();
    }

    protected override void Initialize()
    {
        base.Initialize();
        OnFacebookLogoutEvent.Subscribe(this, () => EndLogin(FailedKey));
        OnFacebookCancelEvent.Subscribe(this, () => EndLogin(InvitingKey));
        OnFacebookFailureEvent.Subscribe(this, () => EndLogin(FailedKey));
        sessionManager.OnNonGuestAccountLinkedWithVaultraEvent += OnLinkedWithVaultra;
        // This event takes no owner as the three above do, so the handler has to be removed by
        // hand, or the session manager would go on calling a popup that has ended.
        Life.AtEnd(() => sessionManager.OnNonGuestAccountLinkedWithVaultraEvent -= OnLinkedWithVaultra);
        rewardstring.Text = awardRewardCommand.GetRewardAmount().ToString();
    }

    private void EndLogin(string headlineKey)
    {
        isLoggingIn = false;
        headline.LocalizationKey = headlineKey;
        EnablePopup();
    }

    private void OnLinkedWithVaultra()
    {
        EndLogin(LocalizationKeys.UI_LOGIN_BUTTON_CONNECTED.Key);
        // Only one of the two runs: coins for a reward given now, or a plain close when none was
        // given.
        awardRewardCommand.Execute(FlyCoins, ClosePopup);
    }

    private void FlyCoins()
    {
        if (UIMark.ContainsAny(UITag.WalletCoinIcon)) moveWithEmphasisAnimation.EndPosition = UIMark.GetComponentInTag<UIRect>(UITag.WalletCoinIcon);
        moveWithEmphasisAnimation.StartAnimation(FlyingCoins, ClosePopup);
    }
}
