using System.Collections;
using Game.Configuration.Tables;
using Game.Core;
using Game.Players;
using Game.Players.Sessions;
using Game.UI.Popups;
using Game.Variables;

namespace Game.Ads;

/// <summary>
/// A film between two scenes that the player did not ask for. The player's group says for whom and how often: the first of a
/// session comes at once, the others when finished matches have added up to a score.
/// </summary>
public sealed class InterstitialAdPlacement : DataAsset, IAdsListener
{
    /// <summary>After this the game goes on without the film.</summary>
    private const float LongestWaitSeconds = 5;

    [Field] private string placementID = "";
    [Field] private IntVariable maximumUnlockedLevel;
    [Field] private AppSessionOperation appSessionOperation;
    [Field] private InterstitialADBreakPopup interstitialADBreakPopup;
    [Field] private PlayerData playerData;
    [Field] private InterstitialAdPlacementEntityObserver interstitialPlacementsAbTest;

    private int showScore;
    private bool displayedFirstSessionAD, bypassCountryRequirements, adStarted;
    private InterstitialADBreakPopup adBreak;

    private InterstitialAdPlacementsConfig Settings => interstitialPlacementsAbTest.CurrentConfiguration;
    private bool MeetUserRequirement => !Settings.DisabledForPayers || !playerData.IsPayingUser;
    private bool MeetSessionRequirement => !Settings.DontShowOnFirstSession || !appSessionOperation.FirstSessionEver;
    private bool MeetPlatformRequirement => Settings.AvailableOnPlatform?.Split(',', StringSplitOptions.TrimEntries).Contains(DeviceInfo.Platform) ?? true;
    private bool MeetMinimumLevelRequirement => maximumUnlockedLevel.Value >= Settings.MinimumLevel;
    private bool MeetScoreRequirement => showScore >= Settings.ShowScore;
    private bool IsAdReady => AdsSdk.Implementation.IsReady(placementID);

    public void Initialize()
    {
        AdsSdk.Implementation.AddListener(this);
        appSessionOperation.OnNewSessionStartedEvent += () =>
        {
            ResetShowScore();
            displayedFirstSessionAD = false;
        };
    }

    /// <summary>From here on, matches add up anew to the next film.</summary>
    public void ResetShowScore() => showScore = 0;

    public void UpdateLastMatchScore(bool wasWon) => showScore += wasWon ? Settings.WinScore : Settings.LooseQuitScore;

    /// <summary>Whether a film is due. The first yes of a session needs no score, and is used up by asking.</summary>
    public bool IsMeetingRequirements()
    {
        if (DevelopmentSettings.NeverShowInterstitialOnEditor) return false;
        if (AdsService.Instance.BypassAdRequirements) return true;
        if (!(Settings.Enabled && MeetCountryRequirement() && MeetUserRequirement && MeetSessionRequirement && MeetPlatformRequirement
            && MeetMinimumLevelRequirement && IsAdReady)) return false;
        if (displayedFirstSessionAD) return MeetScoreRequirement;
        return displayedFirstSessionAD = true;
    }

    public bool MeetCountryRequirement() =>
        bypassCountryRequirements
        || Settings.CountryAvailability?.Split(',', StringSplitOptions.RemoveEmptyEntries) is not [_, ..] countries
        || countries.Contains(AdsService.Instance.UserCountry?.Code, StringComparer.OrdinalIgnoreCase);

    /// <summary>If a film is due, announces it, and ends when it has begun.</summary>
    /// <param name="autoHideADBreak">Otherwise the announcement hides the screen until <see cref="HideIfShowingAdBreak"/>.</param>
    public IEnumerator ShowIfMeetRequirementsEnumerator(bool autoHideADBreak)
    {
        if (!IsMeetingRequirements()) yield break;
        adStarted = false;
        ResetShowScore();
        Popup.Open(interstitialADBreakPopup, opened => adBreak = opened);
        yield return new WaitSeconds(Settings.AdBreakInterval);
        if (adBreak == null) yield break; // another popup was on its way in, or the scene has changed meanwhile
        yield return adBreak.FadeInEnumerator();

        AdsSdk.Implementation.Show(placementID);
        float limit = Time.Now + LongestWaitSeconds;
        while (!adStarted && Time.Now < limit) yield return null;
        if (autoHideADBreak) HideIfShowingAdBreak(instant: false);
    }

    /// <summary>The same for whoever does not wait.</summary>
    /// <param name="onFinished">Called in the end, with or without a film.</param>
    public void ShowIfMetRequirements(Action onFinished, bool autoHideADBreak)
    {
        CoroutineSurrogate.StartCoroutine(Show());

        IEnumerator Show()
        {
            yield return ShowIfMeetRequirementsEnumerator(autoHideADBreak);
            onFinished?.Invoke();
        }
    }

    public void HideIfShowingAdBreak(bool instant)
    {
        if (adBreak != null) adBreak.ClosePopup(null, instant ? 0 : Popup.FadeDuration);
    }

    public void SetBypassCountryValidation(bool on) => bypassCountryRequirements = on;
    public void SetDebugABTest(string group) => interstitialPlacementsAbTest.OverrideDebugABTestGroup(group);

    /// <summary>Why a film is due or not, for the debug menu.</summary>
    public string GetRequirementsLog()
    {
        string country = AdsService.Instance.UserCountry?.Code;
        string countries = string.IsNullOrEmpty(Settings.CountryAvailability)
            ? $"All  User Is: {country}: {MeetCountryRequirement()}"
            : $"{Settings.CountryAvailability}  User Is: {country} Meet Requirement: {MeetCountryRequirement()} ";
        return $"""
            Current AB Test Group: {interstitialPlacementsAbTest.CurrentABTestGroup}
            Is NOT paying user: {MeetUserRequirement}
            Is NOT first session: {MeetSessionRequirement}
            Platform Requirement: Current Platform: {DeviceInfo.Platform} -> {MeetPlatformRequirement}
            Level Rerquirement: Max Unlocked level: {maximumUnlockedLevel.Value}: Necessary: {Settings.MinimumLevel} -> {MeetMinimumLevelRequirement}
            Score Requirement: Current Score: {showScore}: Necessary: {Settings.ShowScore} -> {MeetScoreRequirement}
            Is AD Ready: AD ID: {placementID}: Is Ready: {IsAdReady}
            Is in a valid country: Options: {countries}
            """;
    }

    void IAdsListener.OnAdStarted(string placementId)
    {
        Log.Info($"The ad of {placementId} has started.");
        adStarted = true;
    }
}
