/*
 * Numbers the elements that TagComponent registers and finds. No value is written out, so each
 * name gets its place in the list, counted from 0: FTUEWelcomePlayButton is 0, CloseButton 2 and
 * InGameMenuLeaveButton 6. Inserting, removing or reordering a name shifts the numbers after it. A
 * TagComponent with no tag chosen holds 0 and so counts as FTUEWelcomePlayButton.
 */
namespace Game.DebugTools.Automation;

/// <summary>Tests from outside know these by their numbers: add new ones at the end.</summary>
public enum Tag
{
    FTUEWelcomePlayButton, WinPopupNextButton, CloseButton, SagaMapLevelButton, LevelInfoPlayButton, InGameHudMenuButton, InGameMenuLeaveButton,
    InGameLeaveConfirmationLeaveButton, InGameMenuRestartButton, StarRoadButton, StarRoadBackButton, RewardClaimButton, StarRoadCollectButton, OkButton,
    MidCityBonusButton, MainMenuFacebookButton, MainMenuShareLinksButton, ShareLinksFacebookMessengerButton, ShareLinksWhatsappMessengerButton, NextTour,
    PreviousTour, PlayerPinSideButtonLeft, PlayerPinSideButtonRight, ReplayLevel, OutOfTurnsEndGameButton, GameOverExitButton, AdButton,
    ExitApplicationConfirmationLeaveButton, HourlyCoinsEntryButton, HourlyCoinsCollectButton, DoubleHourlyButton, EarlyHourlyButton, InGameSettingsButton,
    PowerBarOrientationHorizontalSettingsToggle, PowerBarOrientationVerticalSettingsToggle, DebugMenu, LivesWalletButton, CoinsWalletButton,
    DailyBonusButton, ShopButton, WorldTourButton, SettingsButton, PlayerProfileButton, LivesRefillButton,
}
