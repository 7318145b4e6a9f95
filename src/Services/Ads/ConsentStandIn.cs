/*
 * Keeps consent answers in one file for each user and serves them to the game's consent library,
 * which Connect points at this object. SetupWithCustomToken has to come first: until user, token
 * and endpoint are set, Obstacle names what is missing, a fetch reports that with no data, and an
 * answer is refused. Delayed work uses the file of the user who was set when the call came.
 */
using Game.Ads.Consent;
using Services.StandIns;
using static Game.Ads.Consent.GDPR;

namespace Services.Ads;

/// <summary>Keeps each user's answers, and wants the question about targeted ads asked until it is answered.</summary>
public sealed class ConsentStandIn : StandIn, IConsentLibrary
{
    private string userId, userToken, endPointUrl;

    /// <summary>Why nothing can be asked or told now.</summary>
    private FetchConsentResult Obstacle =>
        string.IsNullOrEmpty(userId) ? FetchConsentResult.NoUserId
        : string.IsNullOrEmpty(userToken) ? FetchConsentResult.NoToken
        : string.IsNullOrEmpty(endPointUrl) ? FetchConsentResult.NoEndpointUrl
        : Condition == Condition.Offline ? FetchConsentResult.ConnectionError
        : Condition == Condition.Failing ? FetchConsentResult.UnknownError
        : FetchConsentResult.Success;

    private string UserFile => $"{Uri.EscapeDataString(userId ?? "")}.json";

    public int SetupWithCustomToken(string userId, string userToken, string endPointUrl, string country)
    {
        (this.userId, this.userToken, this.endPointUrl) = (userId, userToken, endPointUrl);
        // Gives 0 only for a missing argument. Being offline or failing still gives 1 and shows in
        // the result of a fetch.
        return Obstacle is FetchConsentResult.NoUserId or FetchConsentResult.NoToken or FetchConsentResult.NoEndpointUrl ? 0 : 1;
    }

    public void FetchCurrentConsents(Action<int, MarshaledConsentData[]> callback, int forceImmediateResponse)
    {
        (FetchConsentResult result, string file) = (Obstacle, UserFile);
        Later(() => callback((int)result, result == FetchConsentResult.Success ? Describe(RecallAnswers(file)) : []));
    }

    public int SetUserAnswer(int consentType, int answer)
    {
        if (Obstacle != FetchConsentResult.Success) return 0;
        string file = UserFile;
        // The file is read inside the delayed step, so the new answer builds on those remembered
        // up to then and replaces only the one of its own type.
        Later(() => Remember(file, new Dictionary<ConsentType, bool>(RecallAnswers(file)) { [(ConsentType)consentType] = answer != 0 }));
        return 1;
    }

    protected override void Connect() => ConsentLibrary.Implementation = this;

    private Dictionary<ConsentType, bool> RecallAnswers(string file) => Recall<Dictionary<ConsentType, bool>>(file, []);

    private static MarshaledConsentData[] Describe(Dictionary<ConsentType, bool> answers) => Array.ConvertAll(Enum.GetValues<ConsentType>(), type =>
        answers.TryGetValue(type, out bool isGiven)
            ? new MarshaledConsentData((int)type, (int)ConsentState.Answered, ShouldAskConsent: 0, isGiven ? 1 : 0, ReadOnly: 0)
            : new MarshaledConsentData((int)type, (int)ConsentState.NotSeen, ShouldAskConsent: 1, ConsentIsGiven: 0, ReadOnly: 0));
}
