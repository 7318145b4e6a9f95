using Game.Core;

namespace Game.Ads.Consent;

/// <summary>The consent calls of the platform's services library. Flags are numbers here, and 1 means done.</summary>
public interface IConsentLibrary
{
    int SetupWithCustomToken(string userId, string userToken, string endPointUrl, string country);
    /// <param name="callback">Gets a <see cref="GDPR.FetchConsentResult"/> and the records, later and on any thread.</param>
    void FetchCurrentConsents(Action<int, MarshaledConsentData[]> callback, int forceImmediateResponse);
    int SetUserAnswer(int consentType, int answer);
}

/// <summary>A consent as the library tells it.</summary>
public readonly record struct MarshaledConsentData(int Type, int State, int ShouldAskConsent, int ConsentIsGiven, int ReadOnly);

/// <summary>The platform's way to the keeper of consent. Unless another takes its place, there is none.</summary>
public sealed class ConsentLibrary : DataAsset, IConsentLibrary
{
    public static IConsentLibrary Implementation
    {
        get => ServiceProvider<IConsentLibrary, ConsentLibrary>.Implementation;
        set => ServiceProvider<IConsentLibrary, ConsentLibrary>.Implementation = value;
    }

    public int SetupWithCustomToken(string userId, string userToken, string endPointUrl, string country) => 0;
    public void FetchCurrentConsents(Action<int, MarshaledConsentData[]> callback, int forceImmediateResponse) { }
    public int SetUserAnswer(int consentType, int answer) => 0;
}
