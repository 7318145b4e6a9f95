using Engine.Animation;
using Engine.Drawing;
using Engine.Interface;
using Game.Audio;
using Game.Levels;
using Game.Matches;

namespace Game.Presentation;

/// <summary>Shows how far the score has come towards the level's three stars. Gains fill the bar, losses show at once.</summary>
public sealed class StarMeter : Behaviour
{
    private const float FillSeconds = 0.7f, UnlockSeconds = 0.32f, UnlockScale = 1.6f;

    [Field] private Slider bar;
    /// <summary>The share of the bar at which each star stands.</summary>
    [Field] private float[] starFillPercentages = [];
    [Field] private Image[] starSprites = [];
    [Field] private AudioEvent[] starUnlockEvents = [];
    [Field] private Sprite lockedStar;
    [Field] private Sprite unlockedStar;
    [Field] private Label scoreLabel;

    private Tween filling;
    private float shownScore;
    private int unlockedStars;

    private static MatchVariables Shared => MatchVariables.Instance;

    /// <summary>The share of the bar that a score fills.</summary>
    /// <param name="score">The score.</param>
    /// <param name="needed">The scores that earn the stars.</param>
    /// <param name="places">The shares of the bar at which the stars stand.</param>
    public static float GetScorePercentage(float score, IReadOnlyList<int> needed, float[] places)
    {
        if (score >= needed[^1]) return 1;
        int next = 0;
        while (score >= needed[next]) next++;
        (float from, float start) = next == 0 ? (0, 0) : (needed[next - 1], places[next - 1]);
        return start + (score - from) / (needed[next] - from) * (places[next] - start);
    }

    /// <summary>Shows the whole score at once.</summary>
    public void SkipAnimation()
    {
        filling?.Kill();
        Show(Shared.CurrentScore.Value);
        Shared.IsStarMeterAnimating.Value = false;
    }

    protected override void Initialize() => Shared.StarMeter.Value = Transform;

    protected override void Begin()
    {
        Shared.IsStarMeterAnimating.Value = false;
        Show(0);
        Shared.CurrentScore.Subscribe(this, OnScoreChanged);
    }

    protected override void Teardown()
    {
        Shared.IsStarMeterAnimating.Value = false;
        Shared.StarMeter.Value = null;
    }

    private void OnScoreChanged(int score)
    {
        if (score <= shownScore)
        {
            SkipAnimation();
            return;
        }
        filling?.Kill();
        if (!Shared.IsStarMeterAnimating.Value) AudioEvents.BarProgress.Trigger(1);
        Shared.IsStarMeterAnimating.Value = true;
        filling = Tween.Value(shownScore, score, FillSeconds, Show).OwnedBy(this).OnComplete(static () => Shared.IsStarMeterAnimating.Value = false);
    }

    private void Show(float score)
    {
        shownScore = score;
        LevelSettings level = Shared.CurrentLevel.Value;
        bar.Value = GetScorePercentage(score, level.ScoreProgression, starFillPercentages);
        scoreLabel.Text = ((int)score).ToString("N0");
        int stars = level.CountStars((int)score);
        for (int i = 0; i < starSprites.Length; i++) starSprites[i].Sprite = i < stars ? unlockedStar : lockedStar;
        for (int i = unlockedStars; i < stars; i++) CelebrateStar(i);
        unlockedStars = stars;
    }

    private void CelebrateStar(int index)
    {
        starUnlockEvents[index].Trigger(1);
        starSprites[index].Transform.LocalScale = new(UnlockScale);
        starSprites[index].Transform.ScaleTo(1, UnlockSeconds).WithEase(Ease.BackOut);
    }
}
