/*
 * Fills the cards that OpenBoxAnimation creates from its templates, one for each BoxCard. The base
 * class sets the title and counter; the subclasses call it first, then add a picture with its
 * texts or a cue.
 */
using Engine.Drawing;
using Engine.Interface;
using Game.Cues;

namespace Game.Progression.Boxes;

/// <summary>A card that comes out of a box.</summary>
public abstract class OpenBoxAnimationCardBase : InterfaceBehaviour
{
    [Field] private Label titleText, counterText;

    public virtual void Show(BoxCard card)
    {
        titleText.Text = card.Title;
        // Counts of 0 and 1 both hide the counter; 2 is the first number shown.
        if (card.Count > 1) SetCounter(card.Count);
        else HideCounter();
    }

    public void SetCounter(int count)
    {
        counterText.Text = $"{count}";
        // The parent is switched, so that whatever surrounds the number comes and goes with it.
        counterText.Transform.Parent.SceneObject.SetActive(true);
    }

    public void HideCounter() => counterText.Transform.Parent.SceneObject.SetActive(false);
}

public sealed class OpenBoxAnimationCardImage : OpenBoxAnimationCardBase
{
    [Field] private Image image;
    [Field] private Label subTitleText, iconText;
    /// <summary>The pictures that are only a cream sign. They are shown on a round button.</summary>
    [Field] private Sprite[] signs = [];
    [Field] private Image sign;

    public override void Show(BoxCard card)
    {
        base.Show(card);
        bool isSign = signs.Contains(card.Sprite);
        sign.Transform.Parent.SceneObject.SetActive(isSign);
        image.SceneObject.SetActive(!isSign);
        // Both images get the sprite, though only one is visible. A card without a sprite keeps
        // the template's picture.
        if (card.Sprite != null) sign.Sprite = image.Sprite = card.Sprite;
        subTitleText.Text = card.SubTitle;
        iconText.Text = card.IconText;
        iconText.Transform.Parent.SceneObject.SetActive(card.IconText != "");
    }
}

/// <summary>
/// Used when a card's CueIdentifier is not empty. The card carries just that product id, and the
/// cue itself is looked up here.
/// </summary>
public sealed class OpenBoxAnimationCardCue : OpenBoxAnimationCardBase
{
    [Field] private DynamicCueCard dynamicCueCard;

    public override void Show(BoxCard card)
    {
        base.Show(card);
        if (!CuesService.TryGetCueDataByProductId(card.CueIdentifier, out CueData cue)) Log.Error("Could not find CueData for identifier: " + card.CueIdentifier);
        dynamicCueCard.SetCue(cue);
    }
}
