/*
 * Decides once, when the object starts, whether an invitation is due, and if so waits for the
 * transition back to the map to end. Then a short pause follows, and the popup opens if the shared
 * pace grants a turn. The count and time of past suggestions are kept on the device, where
 * MaySuggest reads them to space out and limit the next ones.
 */
using System.Collections;
using Game.Accounts.Facebook;
using Game.App;
using Game.Configuration;
using Game.Configuration.Tables;
using Game.Debug;
using Game.Economy;
using Game.Persistence;
using Game.Players.Sessions;
using Game.States;
using Game.UI.Popups;
using Game.Variables;

namespace Game.Accounts.Prompts;

/// <summary>Now and then invites a guest who comes back from a match to connect.</summary>
[DebuggableClass("Facebook")]
public sealed class SuggestFacebookLogin : Behaviour
{
    private const string CountKey = "suggestedCount", LastTimeKey = "lastTimeSuggested";

    [Field] private FacebookLoginModule facebookLoginModule;
    [Field] private PopupPace pace;
    [Field] private AppSessionOperation appSessionOperation;
    [Field] private IntVariable maximumUnlockedLevel;
    [Field] private WalletProductVariable coinsProductVariable;
    [Field] private Popup facebookUpgradePopup;
    [Field] private SceneLoaderTransition gameplayToSagaMapLoaderTransition;
    [Field] private float intervalBetweenSuggestion = 0.4f;

    private static int SuggestedCount => PersistenceService.Get(CountKey, scope: PersistenceScope.Device, defaultValue: 0);

    [DebuggableAction("Force Open Popup")]
    public void ShowConnectWithFacebookPopup()
    {
        // An opening from the debug menu is counted too, and so pushes back the next suggestion.
        Popup.Open(facebookUpgradePopup);
        PersistenceService.Set(CountKey, SuggestedCount + 1, scope: PersistenceScope.Device);
        PersistenceService.Set(LastTimeKey, Clock.UtcNow.ToFileTimeUtc(), scope: PersistenceScope.Device);
    }

    [DebuggableAction("Reset Suggestion Data")]
    public void ResetStoreVariables()
    {
        PersistenceService.Delete(CountKey, scope: PersistenceScope.Device);
        PersistenceService.Delete(LastTimeKey, scope: PersistenceScope.Device);
    }

    protected override void Initialize()
    {
        // Comes before the early returns, so that the debug actions are there even when no
        // suggestion is due.
        DebugMenu.RegisterDebuggableObject(this);
        Life.AtEnd(() => DebugMenu.UnregisterDebuggableObject(this));
        if (ConfigurationService.Get<SuggestFacebookLoginSettings>() is not { } table || !table.TryGetValue("settings", out var settings)) return;
        if (!MaySuggest(settings) || !IsWorthSuggesting(settings)) return;
        gameplayToSagaMapLoaderTransition.OnSceneTransitionCompleted += OnBackFromMatch;
        Life.AtEnd(() => gameplayToSagaMapLoaderTransition.OnSceneTransitionCompleted -= OnBackFromMatch);
    }

    /// <summary>
    /// All of these must hold. An interval or maximum below 1 switches its own check off.
    /// </summary>
    private bool MaySuggest(SuggestFacebookLoginSetting settings) =>
        StateMachine.HasStateOnHistory(StateIdentifiers.GameplayState)
        && !facebookLoginModule.IsLoggedIn()
        && appSessionOperation.SessionCount >= settings.MinimumSessions
        && (settings.MinimumDaysInterval < 1 || DaysSinceLastSuggestion() >= settings.MinimumDaysInterval)
        && (settings.MaximumSuggestions < 1 || SuggestedCount <= settings.MaximumSuggestions);

    /// <summary>
    /// Either reason is enough, few coins or a level far enough, and a setting below 1 switches its
    /// reason off; with both off nothing is suggested. With MinimumCoins at 500, a wallet of 499
    /// qualifies and one of 500 doesn't.
    /// </summary>
    private bool IsWorthSuggesting(SuggestFacebookLoginSetting settings) =>
        settings.MinimumCoins >= 1 && coinsProductVariable.Value < settings.MinimumCoins
        || settings.MinimumMaxUnlockedLevel >= 1 && maximumUnlockedLevel.Value > settings.MinimumMaxUnlockedLevel;

    /// <summary>
    /// Whole and part days: 60 hours give 2.5, which is short of an interval of 3. Without an
    /// earlier suggestion or a usable time the result is infinite and passes any interval. Duration
    /// keeps it positive when the clock was set back.
    /// </summary>
    private static double DaysSinceLastSuggestion() =>
        SuggestedCount > 0 && PersistenceService.Get(LastTimeKey, scope: PersistenceScope.Device, defaultValue: long.MinValue) is >= 0 and long fileTime
            ? (Clock.UtcNow - DateTime.FromFileTimeUtc(fileTime)).Duration().TotalDays
            : double.PositiveInfinity;

    private void OnBackFromMatch() => StartRoutine(SuggestSoon());

    private IEnumerator SuggestSoon()
    {
        yield return new WaitSeconds(intervalBetweenSuggestion);
        // The turn is asked for only after the pause, right before opening, so none is used up by
        // a routine that never gets this far.
        if (pace.TryTakeTurn()) ShowConnectWithFacebookPopup();
    }
}
