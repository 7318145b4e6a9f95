namespace Game.Menus.NativeServices;

/// <summary>The services library's own request for a rating. It is called on the main thread.</summary>
public interface RateImplementation
{
    void StartWithDelegate(RateSettings settings, RateCallbacks callbacks);
    bool CanShowRatePopup();
    /// <summary>Shows it if the limits allow.</summary>
    bool ShowRatePopup();
    bool ShowRatePopupWithId(string identifier);
    void Disable();
    void Enable();
    /// <summary>Counts a moment that the player enjoyed.</summary>
    void ExperienceCompleted();
    /// <summary>Keeps the next time in the background from ending the session.</summary>
    bool RequestIgnoreAppOnBackgroundOnce();
    void SetLogsEnabled(bool isEnabled);
}

public sealed record RateTexts(string Title, string Message, string LaterButton, string OkButton);

/// <summary>What the prompt says, and what has to be so before it may ask. Times are seconds.</summary>
public sealed record RateSettings(
    bool WillUseNativePopup, RateTexts Texts, int QuestionLimitPerVersion, float MinimumActiveTimePerSession, int MinimumSessionStarts,
    float MinimumDaysInterval, int MinimumPositiveExperiences, bool ShouldUseIOSNativePopup);

/// <summary>What the prompt tells, on any thread.</summary>
/// <param name="ShowRatePopup">Has the game ask in the library's place, and hands it what to do for "rate" and for "later".</param>
public sealed record RateCallbacks(Action WillAppear, Action DidAppear, Action WillDisappear, Action DidDisappear, Action<Action, Action> ShowRatePopup);
