/*
 * Draws the button of one app in the share popup and decides what it promises. Initialize stores
 * the reward and calls UpdateButton, which asks whether the app is installed and whether its
 * cooldown is over, and turns the answers into a State. SetState only changes the labels; the
 * lives themselves are given by the popup.
 */
using Engine.Interface;
using Game.Economy.Lives;
using Game.Localization;
using Game.UI.Buttons;
using Game.UI.Flights;
using Game.UI.Images;
using Game.Variables;

namespace Game.Menus.Sharing;

/// <summary>Stands for one app in the share popup, and tells whether sharing with it brings lives now.</summary>
public sealed class ShareLinkButton : ButtonBase
{
    [Field] private NativeAppShareBase appShare;
    /// <summary>
    /// Without a cooldown variable an installed app always offers its reward.
    /// </summary>
    [Field(Optional = true)] private ServerCooldownVariable cooldownVariable;
    [Field] private Label topLabelText, bottomLabelText;
    /// <summary>What stands before and after the amount.</summary>
    [Field] private string rewardLabelPrefix = "", rewardLabelSprite = "";
    [Field] private KVGradientSlicedImage backgroundImage;
    [Field] private KVGradientSlicedImageColors inactiveColors;
    [Field] private ItemsMoveWithEmphasisAnimation heartsAnimator;

    private long rewardAmount;
    private bool isInstalled;

    public enum State { Offline, Countdown, Collect, Collected }

    public void Initialize(long reward)
    {
        rewardAmount = reward;
        UpdateButton();
    }

    /// <summary>
    /// Reads the app and the cooldown afresh. Nothing here calls it when either changes later, so
    /// whoever changes them must call it again.
    /// </summary>
    public void UpdateButton()
    {
        isInstalled = appShare.IsAppInstalled();
        if (isInstalled)
        {
            SetState(cooldownVariable == null || cooldownVariable.HasExpired() ? State.Collect : State.Countdown);
            return;
        }
        Log.Info($"App not installed {appShare.Name}");
        backgroundImage.Skin = inactiveColors;
        SetState(State.Offline);
    }

    /// <summary>
    /// The top label shows only where the bottom one holds the amount, as in Offline and Collect.
    /// With an amount of 3, the bottom text is the prefix, 3 and the sprite text.
    /// </summary>
    public void SetState(State newState)
    {
        topLabelText.Text = LocalizationKeys.SHARE_LINKS_REWARD_TOP.Localize();
        topLabelText.SceneObject.SetActive(newState is State.Offline or State.Collect);
        bottomLabelText.Text = newState switch
        {
            State.Offline or State.Collect => $"{rewardLabelPrefix}{rewardAmount}{rewardLabelSprite}",
            State.Countdown => LocalizationKeys.SHARE_LINKS_SHARE_AGAIN.Localize(),
            State.Collected => LocalizationKeys.SHARE_LINKS_THANKS.Localize(),
            _ => throw new ArgumentOutOfRangeException(nameof(newState)),
        };
    }

    public void AnimateHearts() => heartsAnimator.StartAnimation((int)rewardAmount);

    /// <summary>
    /// Uses the answer kept by the last UpdateButton, while the lives are read anew. With full
    /// lives the button cannot be pressed, even in the Collect state.
    /// </summary>
    protected override void Update() => Button.Interactable = isInstalled && !LivesService.Instance.IsFull;
}
