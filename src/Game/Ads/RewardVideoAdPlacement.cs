using Game.Ads.Consent;
using Game.Configuration.Tables;
using Game.Core.Clocks;
using Game.Debug;
using Game.Variables;

namespace Game.Ads;

/// <summary>
/// A place in the game where a film may be watched for a reward. It decides whether to offer one, shows it and tells how that
/// ended; whoever offered it gives the reward.
/// </summary>
[DebuggableClass("Ad Placement")]
public class RewardVideoAdPlacement : DataAsset
{
    [Field] private string placementId = "";
    /// <summary>This placement's limit, chance and thresholds.</summary>
    [Field] private RewardedVideosAdPlacementsEntityObserver rewardedVideosAdPlacementsEntityObserver;
    /// <summary>The row that switches it on.</summary>
    [Field] private RewardedVideosAdPlacementsEntityObserver rewardedVideoAdsConfigEntityObserver;
    [Field] private IntVariable maximumUnlockedLevel;
    [Field] private DateTimeVariable firstPlayedSession;
    [Field] private AdLimitCooldownTrackerVariable adLimitCooldown;
    [Field] private AdLimitCountTrackerVariable adLimitCount;

    /// <summary>The film was watched to its end.</summary>
    public event Action OnRewarded;
    /// <summary>The film was skipped.</summary>
    public event Action OnAdDismissed;
    /// <summary>The film could not be shown, or broke off.</summary>
    public event Action OnAdFailed;

    public string PlacementId => placementId;
    public AdLimitCooldownTrackerVariable AdLimitCooldown => adLimitCooldown;
    public RewardedVideoAdPlacementsConfigEntity Settings => rewardedVideosAdPlacementsEntityObserver.Entity;

    private bool IsEnabled => rewardedVideoAdsConfigEntityObserver.Entity.Enabled;
    private bool IsAdReady => AdsSdk.Implementation.IsReady(placementId);
    private bool IsMeetingUnlockedLevelRequirement => maximumUnlockedLevel.Value >= Settings.MinUnlockedLevel;
    private bool IsMeetingRetainRequirement => RetainDays >= Settings.MinRetainDays;

    /// <summary>Either way: the device's clock may have dated the first session ahead of the true time.</summary>
    private double? RetainDays =>
        firstPlayedSession.Value == null ? null : Math.Abs(firstPlayedSession.DaysFrom(TimeService.Instance.GetCurrentTime().UtcNow));

    /// <summary>Whether a film is on offer. Each check rolls the dice anew, and resets a limit whose time is up.</summary>
    public virtual bool IsMeetingAllRequirements() => IsMeetingBaseRequirements() && IsMeetingAdSpecificRequirements();

    /// <summary>Whether there is a film, and the tables allow it.</summary>
    public bool IsMeetingBaseRequirements() =>
        AdsService.Instance.BypassAdRequirements
        || IsAdReady && TimeService.Instance.IsReliable && IsMeetingAdLimitRequirement() && IsEnabled && RandomNumbers.Value <= Settings.Probability
        && IsMeetingUnlockedLevelRequirement && IsMeetingRetainRequirement;

    /// <summary>Whether the player has a use for the reward.</summary>
    public virtual bool IsMeetingAdSpecificRequirements() => true;

    /// <summary>Shows the film, after the question about targeted ads if that is still open.</summary>
    public void ShowAd() => GDPRService.Instance.TryToShowTargetedAdPopup(() => AdsSdk.Implementation.Show(placementId));

    public void ResetAdLimit()
    {
        adLimitCooldown.ResetTracker();
        adLimitCount.Value = Settings.AdLimit;
    }

    public void OnAdFinished(ShowResult showResult)
    {
        switch (showResult)
        {
            case ShowResult.Finished:
                adLimitCount.Value--;
                Guard.CallEach(OnRewarded);
                break;
            case ShowResult.Skipped:
                Guard.CallEach(OnAdDismissed);
                break;
            case ShowResult.Failed:
                Log.Error($"The {placementId} ad did not finish due to an error.");
                Guard.CallEach(OnAdFailed);
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(showResult));
        }
    }

    /// <summary>Why a film is on offer or not, for the debug menu.</summary>
    public virtual string RequirementsToString() => $"""
        ********
        {placementId.ToUpperInvariant()}
        Rewarded Videos Enabled:{IsEnabled}
        Is Ad Loaded:{IsAdReady}
        Ad Limit:{IsMeetingAdLimitRequirement()}| Remaining Views: {adLimitCount.Value}| Max Views:{Settings.AdLimit}.
        Limit Reset | Time Passed: {adLimitCooldown.GetTimePassedSinceLastReset()}| Reset at: {Settings.AdLimitCooldown}.
        Min Unlocked:{IsMeetingUnlockedLevelRequirement}| current:{maximumUnlockedLevel.Value} target:{Settings.MinUnlockedLevel}
        Min Retain:{IsMeetingRetainRequirement} | TotalDays:{RetainDays} MinDays:{Settings.MinRetainDays}

        """;

    /// <summary>Also if it began in the future, by a clock that was wrong.</summary>
    private bool HasAdLimitCooldownExpired() =>
        adLimitCooldown.Value == null || adLimitCooldown.GetTimePassedSinceLastReset().TotalHours is var hours && (hours < 0 || hours >= Settings.AdLimitCooldown);

    private bool IsMeetingAdLimitRequirement()
    {
        if (HasAdLimitCooldownExpired()) ResetAdLimit();
        return adLimitCount.Value > 0;
    }
}
