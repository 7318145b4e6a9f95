using System.Collections;
using Game.Accounts.Sessions;
using Game.Configuration;
using Game.Configuration.Tables;
using Game.Core;
using Game.Core.Bootstrap;
using Game.Debug;
using Game.Players;
using Game.UI.Popups;
using Game.Users;
using Game.Variables;
using Game.Variables.Commands;
using static Game.Ads.Consent.GDPR;

namespace Game.Ads.Consent;

/// <summary>
/// Shows the privacy notice once, and asks about targeted ads before the first film if the consent server wants that.
/// The answers are saved with the progress and passed on to that server and to the source of films.
/// </summary>
[DebuggableClass("GDPR Service")]
public sealed class GDPRService : BootstrapServiceBase<GDPRService>
{
    [Field] private SessionManager sessionManager;
    [Field] private EnvironmentVariable currentEnvironment;
    [Field] private PlayerData playerData;
    [Field] private ScriptableEvent finishedRemoteCloudSync;
    /// <summary>To have seen the notice is to have accepted it.</summary>
    [Field] private BoolVariable answeredPrivacyPolicyConsent;
    /// <summary>Whether the question was put, with or without an answer.</summary>
    [Field] private BoolVariable answeredTargetedAdConsent;
    [Field] private BoolVariable targetedAdsConsent;
    [Field] private PrivacyPolicyPopup privacyPolicyPopup;
    [Field] private TargetedAdsConsentPopup targetedAdConsentPopup;
    [Field] private GDPRSettingsEntityObserver gdprSettingsEntityObserver;

    /// <summary>As the server last told them.</summary>
    private ConsentData privacyPolicy, targetedAds;
    /// <summary>Nothing before the first report.</summary>
    private string lastErrorMessage;
    private bool isSetup;

    /// <summary>Whether the settings offer the choice.</summary>
    public bool CanAnswerTargetedAdConsent => targetedAds.ShouldAskConsent || answeredTargetedAdConsent.Value;

    public override void Initialize()
    {
        DebugMenu.RegisterDebuggableObject(this);
        sessionManager.OnVaultraSessionsCreatedEvent += Connect;
        UserService.UserUpdated += (_, _) => Connect();
        finishedRemoteCloudSync.Subscribe(this, () => AdsService.Instance.SetTargetedAdsConsent(targetedAdsConsent.Value)); // the cloud's answer holds now
    }

    /// <summary>Shows the notice if it is due, and ends when it is gone.</summary>
    public IEnumerator TryToShowPrivacyPolicyPopupEnumerator()
    {
        if (!gdprSettingsEntityObserver.Entity.ShowPrivacyPopup || answeredPrivacyPolicyConsent.Value) yield break;
        answeredPrivacyPolicyConsent.Value = true;
        playerData.Save();
        SetUserAnswer(ConsentType.PrivacyPolicy, true);
        AdsService.Instance.AcceptPrivacyPolicy();
        yield return Popup.OpenUntilClosed(privacyPolicyPopup);
    }

    /// <summary>Calls back at once, or after the question if that is due, whatever the answer.</summary>
    public void TryToShowTargetedAdPopup(Action showAdCallback)
    {
        if (!targetedAds.ShouldAskConsent || answeredTargetedAdConsent.Value) showAdCallback();
        else CoroutineSurrogate.StartCoroutine(Ask());

        IEnumerator Ask()
        {
            answeredTargetedAdConsent.Value = true;
            yield return Popup.OpenUntilClosed(targetedAdConsentPopup);
            showAdCallback();
        }
    }

    public bool GetTargetedAdsConsent() => targetedAdsConsent.Value;

    public void SetTargetedAdsConsent(bool answer)
    {
        targetedAdsConsent.Value = answer;
        AdsService.Instance.SetTargetedAdsConsent(answer);
        answeredTargetedAdConsent.Value = true;
        playerData.Save();
        Send(ConsentType.TargetedAds, answer);
    }

    [DebuggableAction("Reset Privacy Policy Consent")]
    public void ResetPrivacyPolicyConsent()
    {
        answeredPrivacyPolicyConsent.Value = false;
        Send(ConsentType.PrivacyPolicy, false);
    }

    [DebuggableAction("Reset Targeted Ad Consent")]
    public void ResetTargetedAdConsent()
    {
        targetedAdsConsent.Value = answeredTargetedAdConsent.Value = false;
        Send(ConsentType.TargetedAds, false);
    }

    [DebuggableAction("Force Fetch Server Consent")]
    public void Fetch() => FetchCurrentConsents(forceImmediateResponse: false, OnConsentsReported);

    [DebuggableAction("Print Current Consent State")]
    public void PrintRequirementsState() => DebugMenu.Log($"""
        Connected to server = {isSetup}
        Received Server Response {lastErrorMessage != null}

        *** Privacy Policy ***
        Showed = {answeredPrivacyPolicyConsent.Value}
        Server Stored Consent = {privacyPolicy.ConsentIsGiven}

        *** Targeted Ad ***
        Showed = {answeredTargetedAdConsent.Value}
        Local Consent = {targetedAdsConsent.Value}
        Server Stored Consent = {targetedAds.ConsentIsGiven}
        Server should Ask Targeted Ad Consent = {targetedAds.ShouldAskConsent}
        Can Answer Targeted Ad Consent = {CanAnswerTargetedAdConsent}

        """.ReplaceLineEndings(" \n"));

    [DebuggableAction("Print Last Error Message")]
    public void PrintLastErrorMessage() => DebugMenu.Log(lastErrorMessage);

    /// <summary>The server knows a user by a token that the account backend gives with each session.</summary>
    [DebuggableAction("Force reconnect to Brasko")]
    public void Connect()
    {
        if (UserService.User is not { } user) return;
        if (!string.IsNullOrEmpty(user.UserId) && !string.IsNullOrEmpty(user.GdprToken))
            isSetup = SetupWithCustomToken(user.UserId, user.GdprToken, currentEnvironment.Settings.BraskoUrl, country: "");
        Fetch();
    }

    private void Send(ConsentType type, bool answer)
    {
        SetUserAnswer(type, answer);
        Fetch();
    }

    private void OnConsentsReported(FetchConsentResult result, ConsentData[] consents)
    {
        lastErrorMessage = result == FetchConsentResult.Success ? "none" : result.ToString();
        if (result != FetchConsentResult.Success) return;
        foreach (ConsentData consent in consents)
        {
            Log.Info($"{consent}");
            if (consent.Type == ConsentType.TargetedAds) targetedAds = consent;
            else if (consent.Type == ConsentType.PrivacyPolicy) privacyPolicy = consent;
        }
        // The notice is usually accepted before the server can be told.
        if (answeredPrivacyPolicyConsent.Value && !privacyPolicy.ConsentIsGiven) SetUserAnswer(ConsentType.PrivacyPolicy, true);
    }
}
