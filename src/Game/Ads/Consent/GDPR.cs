/*
 * Translates between the game's enums and booleans and the plain numbers of ConsentLibrary. Calls
 * turn their arguments into numbers and read a result of 1 as success. Fetched records come back
 * through a callback, which moves to the main thread before converting them with Read and calling
 * the listener.
 */
using Game.Core;

namespace Game.Ads.Consent;

/// <summary>The server that keeps each user's consent, in the game's own terms.</summary>
public static class GDPR
{
    public enum ConsentType { PrivacyPolicy = 0, TargetedAds = 1 }

    public enum ConsentState { Unavailable = 0, NotRelevant = 1, NotSeen = 2, Answered = 3 }

    /// <summary>
    /// Cast straight from the library's number, so the order matters: the names count on from
    /// Success at 0 to UnknownError at 7.
    /// </summary>
    public enum FetchConsentResult { Success = 0, AlreadyFetching, NoUserId, NoEndpointUrl, NoToken, InvalidToken, ConnectionError, UnknownError }

    /// <summary>
    /// The default value has ShouldAskConsent false, so GDPRService puts no question about targeted
    /// ads before a fetch has succeeded.
    /// </summary>
    public readonly record struct ConsentData(ConsentType Type, ConsentState State, bool ShouldAskConsent, bool ConsentIsGiven, bool ReadOnly)
    {
        public override string ToString() =>
            $"<ConsentData> type: {Type}, state: {State}, shouldAskConsent: {ShouldAskConsent}, ConsentIsGiven: {ConsentIsGiven}, readOnly: {ReadOnly}";
    }

    /// <summary>Says for whom the other calls are.</summary>
    public static bool SetupWithCustomToken(string userId, string userToken, string endPointUrl, string country) =>
        ConsentLibrary.Implementation.SetupWithCustomToken(userId, userToken, endPointUrl, country) == 1;

    /// <param name="listener">Called later, on the main thread.</param>
    public static void FetchCurrentConsents(bool forceImmediateResponse, Action<FetchConsentResult, ConsentData[]> listener) =>
        ConsentLibrary.Implementation.FetchCurrentConsents(
            (result, records) => EngineThreadDispatcher.Invoke(
                () => listener((FetchConsentResult)result, Array.ConvertAll(records, Read)), runImmediately: true),
            forceImmediateResponse ? 1 : 0);

    public static bool SetUserAnswer(ConsentType consentType, bool answer) =>
        ConsentLibrary.Implementation.SetUserAnswer((int)consentType, answer ? 1 : 0) == 1;

    /// <summary>
    /// Any flag but 0 counts as true. The enum casts are unchecked, so a number without a name
    /// passes through as it is.
    /// </summary>
    private static ConsentData Read(MarshaledConsentData record) =>
        new((ConsentType)record.Type, (ConsentState)record.State, record.ShouldAskConsent != 0, record.ConsentIsGiven != 0, record.ReadOnly != 0);
}
