using Engine.Animation;
using Engine.Interface;
using Game.Audio;
using Game.Levels;
using Game.Matches;

namespace Game.Presentation;

/// <summary>Shows how far the score has come towards the level's three stars. Gains fill the bar, losses show at once.</summary>
public sealed class StarMeter : Behaviour
{
    [Field] private Slider bar;
    [Field] private Label scoreLabel;
    /// <summary>The share of the bar at which each star stands.</summary>
    [Field(Least = 3)] private float[] starFillPercentages = [];
    [Field(Least = 3)] private Animator[] starAnimators = [];
    [Field(Least = 3)] private AudioEvent[] starUnlockEvents = [];
    [Field] private Animator meterAnimator;
    /// <summary>How much of a gain is shown after which share of the time.</summary>
    [Field] private Curve barSpeedCurve;
    [Field] private float fillDuration = 1.5f;
    [Field] private float shineStopDelay = 0.32f;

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

    /// <summary>Shows the whole score at once, without a sound.</summary>
    public void SkipAnimation()
    {
        Tween.KillAll(this);
        SetGlowing(false);
        unlockedStars = FillBar(Shared.CurrentScore.Value);
        for (int i = 0; i < starAnimators.Length; i++) starAnimators[i].Play(i < unlockedStars ? "Star_Unlock_Silent" : "Star_Lock_Silent");
        Shared.IsStarMeterAnimating.Value = false;
    }

    protected override void Begin()
    {
        FillBar(0);
        Shared.CurrentScore.Subscribe(this, OnScoreChanged);
    }

    protected override void Teardown() => Shared.IsStarMeterAnimating.Value = false;

    private void OnScoreChanged(int score)
    {
        if (!IsActiveAndEnabled) return;
        if (score <= shownScore) SkipAnimation();
        else AnimateFill(score);
    }

    private void AnimateFill(int score)
    {
        if (!Shared.IsStarMeterAnimating.Value) AudioEvents.BarProgress.Trigger(1);
        Shared.IsStarMeterAnimating.Value = true;
        SetGlowing(true);
        Tween.KillAll(this);
        Tween.Value(shownScore, score, fillDuration, Rise).WithEase(barSpeedCurve).OwnedBy(this).OnComplete(() =>
        {
            Rise(score);
            Tween.Call(shineStopDelay, () => SetGlowing(false)).OwnedBy(this);
            Shared.IsStarMeterAnimating.Value = false;
        });
    }

    private void Rise(float score)
    {
        for (int stars = FillBar(score); unlockedStars < stars; unlockedStars++)
        {
            starUnlockEvents[unlockedStars].Trigger(1);
            starAnimators[unlockedStars].Play("Unlock");
        }
    }

    /// <summary>Answers the stars that the score is worth.</summary>
    private int FillBar(float score)
    {
        LevelSettings level = Shared.CurrentLevel.Value;
        shownScore = score;
        bar.Value = GetScorePercentage(score, level.ScoreProgression, starFillPercentages);
        meterAnimator.SetBool("Full", bar.Value >= 1);
        scoreLabel.Text = ScoreVariable.FormatValueToScore((int)score);
        return level.CountStars((int)score);
    }

    private void SetGlowing(bool isGlowing)
    {
        meterAnimator.SetBool("Glow", isGlowing);
        foreach (Animator star in starAnimators) star.SetBool("Shine", isGlowing);
    }
}
