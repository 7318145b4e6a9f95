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

    protected override void Initialize() => onMatchPrepared.OnTriggered += Show;
    protected override void Teardown() => onMatchPrepared.OnTriggered -= Show;

    private void Show()
    {
        MatchVariables match = MatchVariables.Instance;
        LevelSettings level = match.CurrentLevel.Value;
        ribbon.SetTitleAndSubtitle(LocalizationService.GetLocalizedText(level.NameToLocalize), LevelGoals.Describe(level.RulesetIndexer, match.CurrentBalls.Values)[^1].Text);
        StartRoutine(Present());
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
