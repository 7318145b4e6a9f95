using Game.Debug;
using Game.UI.Buttons;

namespace Game.Ads;

/// <summary>Starts the film of a placement. While none is on offer it is gone, or grey.</summary>
[DebuggableClass("Ad Button")]
public sealed class AdButton : ButtonBase
{
    [Field] private RewardVideoAdPlacement adPlacement;
    /// <summary>Whether the button vanishes, rather than turning grey, while there is no film at all.</summary>
    [Field] private bool failRequirementsDisablesButton = true;

    private bool hasFilm;

    protected override void Begin()
    {
        CheckAdRequirements();
        adPlacement.OnRewarded += CheckAdRequirements;
        Life.AtEnd(() => adPlacement.OnRewarded -= CheckAdRequirements);
    }

    protected override void Update() => Button.Interactable = hasFilm && adPlacement.IsMeetingAdSpecificRequirements();

    protected override void OnButtonClicked()
    {
        base.OnButtonClicked();
        adPlacement.ShowAd();
    }

    private void CheckAdRequirements()
    {
        hasFilm = adPlacement.IsMeetingBaseRequirements();
        if (failRequirementsDisablesButton) SceneObject.SetActive(hasFilm);
    }
}
