using Engine.Interface;
using Game.Accounts.Apple;
using Game.Localization;
using Game.States;
using Game.Variables;

namespace Game.Menus.Settings;

/// <summary>Takes the ways to log in off the screen during a match: a login may bring other progress.</summary>
public sealed class SettingsSocialLogin : Behaviour
{
    [Field] private SceneObject[] objectsToRemoveInGame = [];
    [Field] private BoolVariable isMatchRunning;

    protected override void Begin()
    {
        if (isMatchRunning.Value) Array.ForEach(objectsToRemoveInGame, static removed => Destroy(removed));
    }
}

/// <summary>Hides the row of the device's own account on a platform that has none.</summary>
public sealed class SettingsSocialAppleLogin : Behaviour
{
    [Field] private SceneObject appleSignInRow;

    protected override void Initialize() => appleSignInRow.SetActive(AppleSignInService.Instance.IsAvailable);
}

/// <summary>Signs in with the device's own account, which closes the settings, or signs out.</summary>
public sealed class AppleSignInLoginButton : Behaviour
{
    [Field] private Button actionButton;
    [Field] private LocalizedText actionButtonLabel;

    private static AppleSignInService Service => AppleSignInService.Instance;

    protected override void Begin()
    {
        AppleSignInService service = Service;
        actionButton.OnClick.Add(OnPressed);
        service.OnUserLogoutEvent += Refresh;
        Life.AtEnd(() =>
        {
            service.OnUserLogoutEvent -= Refresh;
            service.OnUserLoggedInEvent -= OnLoggedIn;
        });
        Refresh();
    }

    private static void OnPressed()
    {
        if (Service.IsLoggedIn) Service.Logout();
        else Service.Login();
    }

    private void Refresh()
    {
        actionButtonLabel.LocalizationKey =
            (Service.IsLoggedIn ? LocalizationKeys.SIGN_OUT_FROM_APPLE_BUTTON_LA : LocalizationKeys.SIGN_IN_WITH_APPLE_BUTTON_LA).Key;
        // Only a login from now on counts: the service would tell of an earlier one at once.
        Service.OnUserLoggedInEvent -= OnLoggedIn;
        if (!Service.IsLoggedIn) Service.OnUserLoggedInEvent += OnLoggedIn;
    }

    private void OnLoggedIn()
    {
        StateIdentifiers.SettingsState.Exit();
        Refresh();
    }
}
