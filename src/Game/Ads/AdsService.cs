/*
 * Starts the source of films, listens to it and hands each finished film to the reward placement
 * it belongs to. Interstitial placements register as listeners themselves and come back here for
 * what is shared: the country, which is looked up in the background, and the bypass flag. Consent
 * comes in from GDPRService and goes straight on to the source of films. The debug actions change
 * the same state that the placements read, so they affect real checks.
 */
using Game.Core;
using Game.Core.Bootstrap;
using Game.Core.Network;
using Game.Debug;
using Game.Players;
using Game.Players.Sessions;
using Game.Variables;

namespace Game.Ads;

/// <summary>Joins the placements to the source of films, and knows what they share: the player's country and consent.</summary>
[DebuggableClass("Ads Service")]
public sealed class AdsService : BootstrapServiceBase<AdsService>, IAdsListener
{
    private static readonly TimeSpan countryTimeout = TimeSpan.FromSeconds(10);

    [Field] private PlayerData playerData;
    [Field] private AdsConfiguration configuration;
    [Field] private DateTimeVariable firstPlayedSession;
    [Field] private AppSessionOperation appSessionOperation;
    [Field] private RewardVideoAdPlacement[] rewardVideoAdPlacements = [];
    [Field] private InterstitialAdPlacement[] interstitialAdPlacements = [];
    /// <summary>
    /// Only the debug actions use this field. This class initialises the placement only if the
    /// array above holds it too.
    /// </summary>
    [Field] private InterstitialAdPlacement gameplayInterstitial;

    /// <summary>
    /// Latches: once some placement has met its country requirement this stays true, even if a
    /// later look-up finds another country. Whether the player pays is asked anew on each call, and
    /// a paying player gets no without the latch being touched.
    /// </summary>
    private bool canShowInterstitial;

    /// <summary>Nothing until a look-up has succeeded.</summary>
    public Ip2Country.CountryData UserCountry { get; private set; }
    /// <summary>Whether every placement shows its film whatever the tables say.</summary>
    public bool BypassAdRequirements { get; private set; }

    public override void Initialize()
    {
        AdsSdk.Implementation.Initialize(configuration.GetCurrentPlatformAppKey(), configuration.IsTestEnvironment());
        AdsSdk.Implementation.AddListener(this);
        DebugMenu.RegisterDebuggableObject(this);
        // Each placement adds itself as a listener here, which is how it learns that its film has
        // begun, and starts to clear its score with each new session.
        foreach (InterstitialAdPlacement placement in interstitialAdPlacements) placement.Initialize();
        appSessionOperation.OnNewSessionStartedEvent += UpdateUserLocaleAsync;
        // The first look-up does not wait for a session event; later sessions repeat it, as the
        // player may have travelled.
        UpdateUserLocaleAsync();
    }

    /// <summary>Whether this player may ever meet an ad break.</summary>
    public bool CanDisplayInterstitial() =>
        !playerData.IsPayingUser && (canShowInterstitial |= Array.Exists(interstitialAdPlacements, static placement => placement.MeetCountryRequirement()));

    public void SetTargetedAdsConsent(bool consent) => AdsSdk.Implementation.SetMetadata("gdpr", "consent", consent ? "true" : "false");
    public void AcceptPrivacyPolicy() => AdsSdk.Implementation.SetMetadata("privacy", "consent", "true");

    /// <summary>
    /// The source reports every placement, so an id that no reward placement has is passed over.
    /// </summary>
    void IAdsListener.OnAdFinished(string placementId, ShowResult result) =>
        Array.Find(rewardVideoAdPlacements, placement => placement.PlacementId == placementId)?.OnAdFinished(result);

    [DebuggableAction("Disable requirements to show Ad")]
    public void UnlockAds() => BypassAdRequirements = true;

    [DebuggableAction("Enable requirements to show Ad")]
    public void LockAds() => BypassAdRequirements = false;

    [DebuggableAction("Print Placements Requirements State")]
    public void PrintRequirementsState() => DebugMenu.Log(string.Concat(rewardVideoAdPlacements.Select(static placement => placement.RequirementsToString())));

    /// <summary>
    /// Moves the first session ten days back, counting from now if none is recorded. Repeated use
    /// adds up: two presses make it 20 days.
    /// </summary>
    [DebuggableAction("Increase Retain +10")]
    public void ForceRetain() => firstPlayedSession.Value = (firstPlayedSession.Value ?? Clock.UtcNow).AddDays(-10);

    [DebuggableAction("End ad limit cooldown")]
    public void ForceAdLimitCooldownToEnd() => Array.ForEach(rewardVideoAdPlacements, static placement => placement.ResetAdLimit());

    [DebuggableAction("Print Ad Limits")]
    public void PrintAdLimits() => DebugMenu.Log(string.Join('\n', rewardVideoAdPlacements.Select(static placement => placement.AdLimitCooldown)));

    [DebuggableAction("Interstitial | Print Gameplay Requirements")]
    public void DebugGameplayInterstitialRequirements() => DebugMenu.Log(gameplayInterstitial.GetRequirementsLog());

    [DebuggableAction("Interstitial | Show Gameplay")]
    public void ShowGameplayInterstitial()
    {
        bool before = BypassAdRequirements;
        // Holds only for checks made before this method returns.
        BypassAdRequirements = true;
        gameplayInterstitial.ShowIfMetRequirements(static () => DebugMenu.Log("The ad break is over."), autoHideADBreak: true);
        // Goes back to the earlier value rather than to false, so that requirements already
        // disabled from the menu stay disabled.
        BypassAdRequirements = before;
    }

    [DebuggableAction("ABTest Interstitial | Set to None")]
    public void SetInterstitialGameplayABTestToNone() => SetInterstitialGroup("none");

    [DebuggableAction("ABTest Interstitial | Set to Normal")]
    public void SetInterstitialGameplayABTestToNormal() => SetInterstitialGroup("normal");

    [DebuggableAction("ABTest Interstitial | Set to Aggressive")]
    public void SetInterstitialGameplayABTestToAggressive() => SetInterstitialGroup("aggressive");

    [DebuggableAction("Interstitial | Bypass country validation")]
    public void SetBypassInterstitialCountryValidation() => gameplayInterstitial.SetBypassCountryValidation(true);

    [DebuggableAction("Interstitial | Remove Bypass country validation")]
    public void SetUseInterstitialCountryValidation() => gameplayInterstitial.SetBypassCountryValidation(false);

    /// <summary>
    /// Prints the requirements after the switch, so the log shows the limits of the new group.
    /// </summary>
    private void SetInterstitialGroup(string group)
    {
        gameplayInterstitial.SetDebugABTest(group);
        DebugGameplayInterstitialRequirements();
    }

    /// <summary>
    /// Nobody can await this, so callers go on at once and may read UserCountry before it is set.
    /// </summary>
    private async void UpdateUserLocaleAsync()
    {
        // On a worker from its first line: the first web request of a run takes longer to set out than a frame lasts.
        OperationResult<Ip2Country.CountryData> found = await Task.Run(static () => Ip2Country.GetCountryAsync(countryTimeout));
        // A failed look-up keeps the country found before. While there is none, a placement with a
        // list of countries does not meet its country requirement, unless that check is bypassed.
        if (found.Success) UserCountry = found.Result;
    }
}
