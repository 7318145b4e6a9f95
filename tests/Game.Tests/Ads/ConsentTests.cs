/*
 * Follows the privacy notice and the question about targeted ads through two starts of the same
 * installation. Both games use one temporary folder, and the first is disposed before the second
 * starts, so the second finds the stored answers. The first must show the notice at the start and
 * the question before its film; the second must show neither.
 */
using Engine.Content;
using Engine.Objects;
using Game.Ads;
using Game.Ads.Consent;
using Game.Debug;
using Game.States;
using Game.Variables;
using Services.Ads;
using Xunit;

namespace Game.Tests.Ads;

public sealed class ConsentTests : IDisposable
{
    private readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("consent-");

    private static GDPRService Consent => GDPRService.Instance;

    [Fact]
    public void TheNoticeComesOnceAndTheQuestionBeforeTheFirstFilm()
    {
        using (PlayedGame first = Start())
        {
            first.PlayUntil(static () => StateIdentifiers.PrivacyPolicyUpdate.IsOpen);
            first.Play(2);
            first.TakePicture("privacy");
            first.PressWhenUsable("PrivacyPolicyPopup/Main");
            first.PlayToMap();
            first.PlayUntil(static () => Consent.CanAnswerTargetedAdConsent);
            Assert.Contains("<ConsentData> type: TargetedAds, state: NotSeen, shouldAskConsent: True, ConsentIsGiven: False, readOnly: False", first.Log);

            ShowFilm();
            // Time enough for the film to open, had the question not come first.
            first.Play(0.5);
            first.TakePicture("targeted-ads");
            Assert.Null(PlayedGame.Find("AdsTestPopup"));
            first.PressWhenUsable("TargetedAdsConsentPopup/Accept");
            first.PlayUntilShown("AdsTestPopup");
            Assert.Equal(new() { ["privacy.consent"] = "true", ["gdpr.consent"] = "true" }, Library.Get<FilmsStandIn>("Films").Metadata);
            // Splitting gives one piece more than there are matches, so 3 pieces mean that the
            // phrase occurs twice. The report is printed anew on each check until the server has
            // stored the answers.
            first.PlayUntil(static () => Report().Split("Server Stored Consent = True").Length == 3);
        }

        using PlayedGame second = Start();
        second.PlayToMap();
        Assert.True(Consent.GetTargetedAdsConsent());
        // Nothing is pressed between this and the film, so a repeated question would keep it from
        // showing.
        ShowFilm();
        second.PlayUntilShown("AdsTestPopup");
    }

    public void Dispose() => folder.Delete(recursive: true);

    private PlayedGame Start() => new(folder.FullName, new() { [PlayedGame.ShowPrivacyNotice] = "yes" });

    private static void ShowFilm() => Library.Get<RewardVideoAdPlacement>("FreeLifeAdPlacement").ShowAd();

    private static string Report()
    {
        // The log is created only if there is none yet, so that the report has somewhere to go.
        DebugMenu.DebugMenuLog ??= DataAsset.Create<StringVariable>();
        Consent.PrintRequirementsState();
        return DebugMenu.DebugMenuLog.Value;
    }
}
