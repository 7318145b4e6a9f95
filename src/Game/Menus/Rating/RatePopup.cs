/*
 * Fills the game's own rating popup with the texts from RatePopupSettings and ties its two buttons
 * to RatePopupService, which records the answer.
 */
using Engine.Interface;
using Game.UI.Popups;

namespace Game.Menus.Rating;

/// <summary>Asks whether the player would like to rate the game.</summary>
public sealed class RatePopup : Popup
{
    [Field] private Label title, message;
    [Field] private Button rateButton, notNowButton;

    protected override void Initialize()
    {
        base.Initialize();
        RatePopupSettings settings = RatePopupSettings.Instance;
        title.Text = settings.Title;
        message.Text = settings.Message;
        Offer(rateButton, settings.RateButtonLabel, RatePopupService.Instance.OnRateCallback);
        Offer(notNowButton, settings.LaterButtonLabel, RatePopupService.Instance.OnCancelCallback);
    }

    /// <summary>
    /// Either button gives its answer and also closes the popup. The caption goes to the label
    /// found among the button's children.
    /// </summary>
    private void Offer(Button button, string caption, Action answer)
    {
        button.GetComponentInChildren<Label>().Text = caption;
        button.OnClick.Add(answer);
        button.OnClick.Add(ClosePopup);
    }
}
