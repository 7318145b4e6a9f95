using Game.Debug;
using Game.UI.Buttons;

namespace Game.Ads;

/// <summary>Starts the film of a placement. It is grey while none is on offer.</summary>
[DebuggableClass("Ad Button")]
public sealed class AdButton : ButtonBase
{
    [Field] private RewardVideoAdPlacement adPlacement;
    /// <summary>Whether the button vanishes, rather than turning grey, while there is no film at all.</summary>
    [Field] private bool failRequirementsDisablesButton;

    protected override void Begin()
    {
        CheckAdRequirements();
        adPlacement.OnRewarded += CheckAdRequirements;
        Life.AtEnd(() => adPlacement.OnRewarded -= CheckAdRequirements);
    }

    protected override void OnButtonClicked()
    {
        base.OnButtonClicked();
        adPlacement.ShowAd();
    }

    private void CheckAdRequirements()
    {
        bool hasFilm = adPlacement.IsMeetingBaseRequirements();
        if (failRequirementsDisablesButton) SceneObject.SetActive(hasFilm);
        Button.Interactable = hasFilm && adPlacement.IsMeetingAdSpecificRequirements();
    }
}
