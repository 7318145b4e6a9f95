/*
 * Shows the result of a won match through a timeline. ShowPopup fills in all labels and marks from
 * the last result and the match, and starts the director once the popup is shown. The timeline
 * calls OnFrameEntered, which starts the score count. Until then a press can swap in the shorter
 * timelineSkip; two flags keep the skip from happening twice or after the count has begun.
 */
using Engine.Animation;
using Engine.Interface;
using Game.Levels;
using Game.Localization;
using Game.Matches;
using Game.UI.Popups;
using Game.UI.Timelines;

namespace Game.Presentation.Popups;

/// <summary>Celebrates a win. The stars drop in, then the score counts up; a press skips to that.</summary>
public sealed class WinPopup : MatchResultPopup, IPointerClick
{
    [Field] private LevelResult lastLevelPlayedResult;
    [Field] private Label scoreLabel;
    [Field] private Label subtitleLabel;
    [Field] private LocalizedText outerMessageText;
    [Field] private LocalizedText nextLabel;
    [Field] private BackKeyButton nextBackKey, mapBackKey;
    [Field] private SceneObject difficultyBackground;
    [Field] private SceneObject highscoreMark;
    [Field] private SceneObject lifeRefundMark;
    [Field] private Label coinsLabel;
    [Field] private PopupStars stars;
    [Field] private TimelinePlayer director;
    [Field] private Timeline timelineSkip;
    /// <summary>By the number of stars, from none.</summary>
    [Field(Least = 4)] private Look[] looks = [];

    private bool hasSkippedAnimation, hasStartedUpdateLabels;

    private static Match Match => GameplayService.Instance.CurrentMatch;
    /// <summary>
    /// Stars serve directly as the index: 0 to 3 stars need the four entries that the field
    /// demands.
    /// </summary>
    private Look LookOfWin => looks[lastLevelPlayedResult.Stars];

    public override void ShowPopup()
    {
        lifeRefundMark.SetActive(Match.HasRefundedLife);
        highscoreMark.SetActive(lastLevelPlayedResult.IsHighscore);
        coinsLabel.Text = $"+{Shared.BonusCoins.Value}";
        coinsLabel.Transform.Parent.SceneObject.SetActive(Shared.BonusCoins.Value > 0);
        outerMessageText.LocalizationKey = LookOfWin.MessageKey;
        stars.ShowStars(lastLevelPlayedResult.Stars);
        ShowDifficulty(Match.CurrentLevelNumber);
        // If no level has the next number, the next button is turned into one for the map.
        if (!WorldLayoutService.Instance.TryGetLevelByNumber(Match.CurrentLevelNumber + 1, out _)) LeadOnlyToMap();
        SetRibbon(LookOfWin.EnterClip);
        ShowPopup(onShown: () =>
        {
            // A press may come while the popup is still opening; the skip timeline is then already
            // playing and must not be started again.
            if (!hasSkippedAnimation) director.Play();
        });
    }

    /// <summary>Called by the timeline when the stars stand.</summary>
    public void OnFrameEntered()
    {
        hasStartedUpdateLabels = true;
        StartLabelAnimation(0, Shared.CurrentScore.Value, scoreLabel);
    }

    public void OnPointerClick(PointerEvent pointer) => SkipAnimation();

    public void SkipAnimation()
    {
        if (hasSkippedAnimation || hasStartedUpdateLabels) return;
        hasSkippedAnimation = true;
        director.Timeline = timelineSkip;
        // Follows the swap of the timeline, because the ribbon is set through the director. The
        // finished clip replaces the entering one.
        SetRibbon(LookOfWin.FinishedClip);
        director.Time = 0;
        director.Play();
    }

    /// <summary>Goes to the map without the next level's card.</summary>
    public void OnClickMap()
    {
        // Set before GoToMap, which runs the command that loads the map.
        lastLevelPlayedResult.AdvanceToNextLevel = false;
        GoToMap();
    }

    /// <summary>At the end of the road, the button for the next level does what the one beside it is there for.</summary>
    private void LeadOnlyToMap()
    {
        nextLabel.LocalizationKey = LocalizationKeys.LOSE_POPUP_TOMAP.Key;
        // The back key moves to this button, since the map button that had it is hidden next.
        nextBackKey.Enabled = true;
        mapBackKey.SceneObject.SetActive(false);
    }

    private void ShowDifficulty(int levelNumber)
    {
        LevelDifficulty difficulty = LevelService.GetLevelDifficulty(levelNumber);
        difficultyBackground.SetActive(difficulty != LevelDifficulty.Normal);
        // Whatever is neither Normal nor Hard counts as very hard. For Normal the degree is worked
        // out too, but the subtitle does not use it.
        LocalizedKey degree = difficulty == LevelDifficulty.Hard ? LocalizationKeys.LEVEL_DIFFICULTY_HARD : LocalizationKeys.LEVEL_DIFFICULTY_VERY_HARD;
        // At level number 12, a Normal level formats its subtitle with 13, while a difficult one
        // names its degree instead.
        subtitleLabel.Text = difficulty == LevelDifficulty.Normal
            ? LocalizationKeys.WIN_POPUP_SUBTITLE.FormatLocalized(levelNumber + 1)
            : LocalizationKeys.WIN_POPUP_DIFFICULT_LEVEL.FormatLocalized(degree.Localize());
    }

    private void SetRibbon(AnimationClip ribbon) =>
        TimelineHelper.Setup(director, clipHandlers: new() { ["RibbonAnimTrack"] = new() { ["Stars"] = clip => clip.Content = ribbon } });

    [Fields]
    private sealed class Look
    {
        [Field] public string MessageKey = "";
        [Field] public AnimationClip EnterClip;
        [Field] public AnimationClip FinishedClip;
    }
}
