/*
 * Runs the popup that rewards sharing through WhatsApp or Facebook Messenger. Begin settles the
 * reward, prepares both buttons and reports an impression. Each click hands a text to its app and
 * then goes through AfterShare, which reports the click, thanks the player, gives lives if the
 * cooldown allows and starts a delayed celebration. The debug actions at the end change or print
 * the cooldowns without sharing.
 */
using System.Collections;
using Engine.Animation;
using Engine.Drawing;
using Game.Analytics.Events;
using Game.Configuration.Tables;
using Game.Debug;
using Game.Economy;
using Game.Economy.Lives;
using Game.Localization;
using Game.Players;
using Game.UI.Popups;
using Game.Variables;

namespace Game.Menus.Sharing;

/// <summary>Gives lives for telling a friend of the game, once in each app's cooldown. Nobody checks that anything was sent.</summary>
[DebuggableClass("Share With Friends")]
public sealed class ShareWithFriendsPopup : Popup
{
    /// <summary>Seconds between a share and its celebration.</summary>
    private const float NativeAppTransmissionDelay = 1;

    [Field] private BundleRewardsEntityObserver shareLinkRewardBundle;
    /// <summary>The lives for a share, unless the bundle tells.</summary>
    [Field] private long rewardAmount = 1;
    [Field] private ShareLinkButton whatsappButton, facebookMessengerButton;
    [Field] private ServerCooldownVariable whatsappCooldownVariable, facebookCooldownVariable;
    [Field] private PlayerData playerData;
    [Field(Optional = true)] private Animator afterShareAnimator;
    [Field] private string whatsappAnimationTrigger = "", facebookMessengerAnimationTrigger = "";
    [Field] private ParticleEmitter fireworksParticleSystem;
    [Field] private ShareLinksImplementation shareLinksTallyon;

    /// <summary>
    /// The celebration started last, kept so that a further share can stop it.
    /// </summary>
    private Routine triggerAnimationRoutine;

    protected override void Begin()
    {
        // Only the first product of the bundle counts: amounts of 3 and 5 give 3. A missing bundle
        // or an empty list leaves the field's own amount. This must come before the buttons are
        // initialized, because each keeps its own copy of the amount.
        if (EconomyWrapper.GetBundle(shareLinkRewardBundle.Entity.BundleId)?.ProductAmounts is [var first, ..]) rewardAmount = first.Amount;
        whatsappButton.Initialize(rewardAmount);
        whatsappButton.Button.OnClick.Add(ShareOnWhatsApp);
        facebookMessengerButton.Initialize(rewardAmount);
        facebookMessengerButton.Button.OnClick.Add(ShareOnFacebookMessenger);
        Report("impression", provider: null);
    }

    [DebuggableAction("Share on WhatsApp")]
    private void ShareOnWhatsApp()
    {
        NativeAppProviders.WhatsApp.ShareMessage(LocalizationKeys.SHARE_LINKS_INVITE_MESSAGE.Localize());
        AfterShare(NativeAppProviders.WhatsApp, whatsappButton, whatsappCooldownVariable, whatsappAnimationTrigger);
    }

    [DebuggableAction("Share on Facebook Messenger")]
    private void ShareOnFacebookMessenger()
    {
        NativeAppProviders.FacebookMessenger.ShareDefaultLink();
        AfterShare(NativeAppProviders.FacebookMessenger, facebookMessengerButton, facebookCooldownVariable, facebookMessengerAnimationTrigger);
    }

    /// <summary>
    /// Both apps end up here once their text has been handed over. The click is reported and the
    /// thanks are shown before the reward is decided, so both happen even when no lives follow.
    /// </summary>
    private void AfterShare(NativeAppShareBase app, ShareLinkButton button, ServerCooldownVariable cooldown, string animationTrigger)
    {
        Report("click", app.DisplayName);
        button.SetState(ShareLinkButton.State.Collected);
        // The cooldown is tested first, so no lives are added while it runs. It restarts only if
        // lives were really added: a player with full lives keeps the chance and can earn the
        // reward after losing one.
        if (cooldown.HasExpired() && GiveShareReward())
        {
            cooldown.Reset();
            // Saved after both the lives and the cooldown have changed, so that one save covers
            // the two.
            playerData.Save();
            button.AnimateHearts();
        }
        // Without an animator the fireworks are left out too, since Celebrate plays both.
        if (afterShareAnimator == null) return;
        // A second share within the delay replaces the waiting celebration, so only the later
        // trigger is set.
        StopRoutine(triggerAnimationRoutine);
        triggerAnimationRoutine = StartRoutine(Celebrate(animationTrigger));
    }

    /// <summary>Whether lives were added: none are while they are full.</summary>
    [DebuggableAction("Give Share Reward")]
    private bool GiveShareReward() => LivesService.Instance.AddLives((int)rewardAmount, TransactionsContextKeys.SHARE_LINK, resetTimer: false);

    private IEnumerator Celebrate(string animationTrigger)
    {
        yield return new WaitSeconds(NativeAppTransmissionDelay);
        afterShareAnimator.SetTrigger(animationTrigger);
        // Stopped first in case the burst of an earlier share is still playing.
        fireworksParticleSystem.Stop();
        fireworksParticleSystem.Play();
    }

    /// <summary>
    /// One tally object serves every report, so action and provider are both set before it is
    /// queued. The impression passes null, which keeps a provider from an earlier report out of it.
    /// </summary>
    private void Report(string action, string provider)
    {
        shareLinksTallyon.SetAction(action);
        shareLinksTallyon.SetProvider(provider);
        shareLinksTallyon.Queue();
    }

    [DebuggableAction("Remove Facebook Messenger Cooldown")]
    private void RemoveFacebookShareCooldown() => RemoveCooldown(facebookCooldownVariable, facebookMessengerButton);

    [DebuggableAction("Remove WhatsApp Messenger Cooldown")]
    private void RemoveWhatsAppShareCooldown() => RemoveCooldown(whatsappCooldownVariable, whatsappButton);

    [DebuggableAction("Print Facebook Messenger Cooldown")]
    private void LogFacebookMessengerCooldown() => LogCooldown("Facebook Messenger", facebookCooldownVariable);

    [DebuggableAction("Print WhatsApp Cooldown")]
    private void LogWhatsAppCooldownState() => LogCooldown("WhatsApp", whatsappCooldownVariable);

    /// <summary>
    /// Puts the stored moment 24 hours back, then refreshes the button, which would otherwise keep
    /// its old label. The button reads its own cooldown field, so the change shows only if that
    /// field refers to the same variable.
    /// </summary>
    private static void RemoveCooldown(ServerCooldownVariable cooldown, ShareLinkButton button)
    {
        cooldown.Value = Clock.UtcNow.AddHours(-24);
        button.UpdateButton();
    }

    private static void LogCooldown(string app, ServerCooldownVariable cooldown) =>
        Log.Info($"ShareLinks: {app} share is currently {(cooldown.HasExpired() ? "expired" : $"in cooldown for {cooldown.TimeLeft()}")}");
}
