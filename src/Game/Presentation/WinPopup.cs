/*
 * Fills the win screen from the current score and the last level's result, then leaves by one of
 * three buttons. ShowPopup sets the message, starts the delayed count and schedules each won star
 * with its sound before the base class shows the popup. Every button ends in Leave, which closes
 * the popup and then runs the chosen command.
 */
using Engine.Animation;
using Engine.Interface;
using Game.Audio;
using Game.Levels;
using Game.Localization;
using Game.Matches;
using Game.UI;
using Game.UI.Popups;
using Game.Variables.Commands;

namespace Game.Presentation;

/// <summary>Celebrates a win: the stars appear one after another while the score counts up.</summary>
public sealed class WinPopup : Popup
{
    private const float FirstStar = 0.25f, BetweenStars = 0.18f, CountSeconds = 0.7f;

    [Field] private LevelResult lastLevelPlayedResult;
    [Field] private Label scoreLabel;
    [Field] private Label outerMessageText;
    [Field] private WonStar[] stars = [];
    [Field] private AudioEvent[] starSounds = [];
    [Field] private Command replayCommand;
    [Field] private Command loadSagamapCommand;

    public override void ShowPopup()
    {
        int score = MatchVariables.Instance.CurrentScore.Value;
        outerMessageText.Text = (lastLevelPlayedResult.Stars switch
        {
            3 => LocalizationKeys.WIN_ANIM_OUTER_CONGRATS_THREE_STARS,
            2 => LocalizationKeys.WIN_ANIM_OUTER_CONGRATS_TWO_STARS,
            _ => LocalizationKeys.WIN_ANIM_OUTER_CONGRATS_ONE_STAR
        }).Localize();
        // The count starts only after FirstStar, so the label needs a value until then.
        ShowScore(0);
        Tween.Value(0, score, CountSeconds, ShowScore).WithDelay(FirstStar).OwnedBy(scoreLabel);
        for (int i = 0; i < stars.Length; i++)
        {
            // Three stars appear at 0.25, 0.43 and 0.61 seconds, while the score counts from 0.25
            // to 0.95. Each star won needs its own entry in starSounds.
            if (i < lastLevelPlayedResult.Stars) GiveStar(i, FirstStar + i * BetweenStars);
            else stars[i].Show(false);
        }
        base.ShowPopup();
    }

    /// <summary>Goes on to the next level's card.</summary>
    public void OnClickNext() => Leave(loadSagamapCommand);

    public void OnClickReplay() => Leave(replayCommand);

    public void OnClickMap()
    {
        // Must be set before Leave, which runs the command at once; both this and the next button
        // use the same command.
        lastLevelPlayedResult.AdvanceToNextLevel = false;
        Leave(loadSagamapCommand);
    }

    private void GiveStar(int index, float delay)
    {
        stars[index].Appear(delay);
        Tween.Call(delay, () => starSounds[index].Trigger(1)).OwnedBy(this);
    }

    /// <summary>
    /// The tween passes fractions, and the cast drops them: 1234.9 shows as 1234.
    /// </summary>
    private void ShowScore(float score) => scoreLabel.Text = LocalizationKeys.WIN_POPUP_SCORE_AMOUNT.FormatLocalized((int)score);

    private void Leave(Command way)
    {
        DisablePopup();
        way.Execute();
    }
}
