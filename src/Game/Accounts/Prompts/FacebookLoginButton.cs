/*
 * Follows one login variable and changes the button's text and frame with it. It only displays the
 * state: no press is handled here and nothing is written back.
 */
using Engine.Drawing;
using Engine.Interface;
using Game.Accounts.Sessions;
using Game.Localization;

namespace Game.Accounts.Prompts;

/// <summary>Shows whether the player is connected. Content says what a press does.</summary>
public sealed class FacebookLoginButton : Behaviour
{
    [Field] private FacebookIsLoggedInVariable isLoggedInWithFacebook;
    [Field] private LocalizedText buttonText;
    [Field] private Image frame;
    [Field] private Sprite connectedSprite;
    [Field] private Sprite disconnectedSprite;

    protected override void Initialize() => isLoggedInWithFacebook.Follow(this, Show);

    private void Show(bool isLoggedIn)
    {
        // Sets a key and not a finished text, which leaves the translation to the LocalizedText.
        buttonText.LocalizationKey = (isLoggedIn ? LocalizationKeys.UI_LOGIN_BUTTON_CONNECTED : LocalizationKeys.UI_LOGIN_BUTTON_DISCONNECTED).Key;
        frame.Sprite = isLoggedIn ? connectedSprite : disconnectedSprite;
    }
}
