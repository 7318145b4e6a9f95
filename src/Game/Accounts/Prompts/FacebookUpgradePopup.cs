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
        if (isLoggingIn) return;
        isLoggingIn = true;
        DisablePopup();
        sessionManager.LoginWithReadPermissions();
    }

    protected override void Initialize()
    {
        base.Initialize();
        OnFacebookLogoutEvent.Subscribe(this, OnLoginEnded);
        OnFacebookCancelEvent.Subscribe(this, OnLoginEnded);
        OnFacebookFailureEvent.Subscribe(this, OnLoginFailed);
        sessionManager.OnNonGuestAccountLinkedWithVaultraEvent += OnLinkedWithVaultra;
        Life.AtEnd(() => sessionManager.OnNonGuestAccountLinkedWithVaultraEvent -= OnLinkedWithVaultra);
        rewardstring.Text = awardRewardCommand.GetRewardAmount().ToString();
    }

    private void OnLoginEnded()
    {
        isLoggingIn = false;
        EnablePopup();
    }

    private void OnLoginFailed()
    {
        headline.LocalizationKey = "menu_fb_upgrade_failed";
        OnLoginEnded();
    }

    private void OnLinkedWithVaultra()
    {
        OnLoginEnded();
        awardRewardCommand.Execute(FlyCoins, ClosePopup);
    }

    private void FlyCoins()
    {
        if (UIMark.ContainsAny(UITag.WalletCoinIcon)) moveWithEmphasisAnimation.EndPosition = UIMark.GetComponentInTag<UIRect>(UITag.WalletCoinIcon);
        moveWithEmphasisAnimation.StartAnimation(FlyingCoins, ClosePopup);
    }
}
