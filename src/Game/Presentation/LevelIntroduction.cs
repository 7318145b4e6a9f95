using System.Collections;
using Engine.Input;
using Game.Levels;
using Game.Localization;
using Game.Matches;
using Game.UI.Frames;
using Game.Variables.Commands;

namespace Game.Presentation;

/// <summary>Says the level's name and idea on a ribbon as the match begins. It leaves after a while, or as soon as the player begins.</summary>
public sealed class LevelIntroduction : Behaviour
{
    private const float SecondsToRead = 2.6f, SecondsToLeave = 0.2f;

    [Field] private ScriptableEvent onMatchPrepared;
    [Field] private Ribbon ribbon;
    [Field] private SceneObject footnoteTemplate;

    protected override void Initialize() => onMatchPrepared.Subscribe(this, Show);

    private void Show()
    {
        MatchVariables match = MatchVariables.Instance;
        LevelSettings level = match.CurrentLevel.Value;
        ribbon.SetTitleAndSubtitle(LocalizationService.GetLocalizedText(level.NameToLocalize), LocalizationService.GetLocalizedText(level.IdeaToLocalize));
        StartRoutine(Present());
        // Those who often failed get more turns than the level's card says.
        int gift = match.DifficultySegmentationShots.Value;
        if (gift > 0 && !match.CurrentRuleset.Value.TurnRule.HasUnlimitedTurns) Footnote.Say(footnoteTemplate, LocalizationKeys.FOOTNOTE_EXTRA_TURNS.FormatLocalized(gift));
    }

    private IEnumerator Present()
    {
        ribbon.SceneObject.SetActive(true);
        float end = Time.Now + SecondsToRead;
        while (Time.Now < end && !Input.AnyPressed) yield return null;
        ribbon.PlayLeaveAnimation();
        yield return new WaitSeconds(SecondsToLeave);
        ribbon.SceneObject.SetActive(false);
    }
}
