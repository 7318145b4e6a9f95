using Engine.Animation;
using Engine.Interface;
using Game.Localization;

namespace Game.Progression.Cities;

/// <summary>A city's picture in the album, with the player's progress there and the button that collects its gifts.</summary>
public sealed class CityProgressPolaroid : InterfaceBehaviour
{
    /// <summary>They swing one after the other: a picture that turns has to be drawn anew in every frame.</summary>
    private const float SecondsBetweenSwings = 0.25f;

    [Field] private CityRewards cityRewards;
    [Field] private Animator animator;
    [Field] private Image picture;
    [Field] private Label cityLabel, progressText, levelsText, coinText, bubbleCoinText;
    /// <summary>The first city of a tour bears its name, above the string on which they all hang.</summary>
    [Field] private Label tourLabel;
    [Field] private Slider levelsBar;
    /// <summary>Tells of the gift for all stars.</summary>
    [Field] private SceneObject yellowBubble;
    [Field] private PolaroidSwing swing;
    [Field] private PolaroidCelebration celebration;

    private CityPolaroidData cityData;

    public void Setup(CityPolaroidData data)
    {
        if (cityData == null) swing.Play(delay: (data.Index + 1) * SecondsBetweenSwings);
        cityData = data;
        cityLabel.Text = LocalizationService.GetLocalizedText(data.Layout.NameToLocalize);
        tourLabel.SceneObject.SetActive(data.Tour.Cities[0] == data.Layout);
        tourLabel.UIRect.Width = UIRect.Width * data.Tour.Cities.Count;
        tourLabel.Text = LocalizationService.GetLocalizedText(data.Tour.NameToLocalize);
        picture.Sprite = data.Layout.PolaroidPicture;
        progressText.Text = levelsText.Text = data.Progress;
        levelsBar.Value = data.IsLocked ? 0 : (float)data.Count / data.Total;
        EvaluateState();
    }

    /// <summary>Called by its button. The coins are the player's before they fly.</summary>
    public void OnCollectButtonClick()
    {
        if (!cityRewards.CreditCoins(cityData)) return;
        animator.Play("Conquered");
        celebration.Play(EvaluateState);
    }

    private void EvaluateState()
    {
        int coins = cityRewards.GetCoins(cityData);
        coinText.Text = $"+{coins}";
        bubbleCoinText.Text = $"{coins}";

        bool isWaiting = cityRewards.IsWaiting(cityData);
        yellowBubble.SetActive(cityData.Conquered && !isWaiting && !cityRewards.AreBothCollected(cityData));
        animator.Play(isWaiting ? "Collecting" : cityData.Conquered ? "Conquered" : cityData.IsLocked ? "Locked" : "Progressing");
    }
}
