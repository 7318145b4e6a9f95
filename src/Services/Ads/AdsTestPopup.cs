/*
 * Counts real seconds on a sheet and reports how the film ended. Play keeps the callback, writes
 * the first count and pauses the master clock; Update then adds time until the length is reached.
 * Finishing, Cancel and Fail all go through End, which leaves the report to Close.
 */
using Engine.Interface;
using Engine.Objects;
using Engine.Running;
using Game.Ads;
using Game.Core.Clocks;
using Game.Localization;
using Services.StandIns;

namespace Services.Ads;

/// <summary>A film that only counts its seconds. The game stands still meanwhile, as it does under a real one.</summary>
public sealed class AdsTestPopup : StandInSheet
{
    [Field] private float length = 5;
    [Field] private Label number;
    [Field] private Label promise;
    /// <summary>Says what skipping costs.</summary>
    [Field] private SceneObject warning;
    [Field] private Slider progress;

    private Action<ShowResult> onEnd;
    private LocalizedKey promiseText;
    private float played;
    private int shownSeconds;

    public void Play(bool isRewarded, Action<ShowResult> report)
    {
        onEnd = report;
        promiseText = new(isRewarded ? "stand_in_film_reward_in" : "stand_in_film_ends_in");
        warning.SetActive(isRewarded);
        Show();

        TimeSource clock = TimeManager.Instance.MasterSource;
        clock.Pause();
        // Resuming is tied to the sheet's life and not to one of the results.
        Life.AtEnd(clock.Resume);
    }

    public override void Cancel() => End(ShowResult.Skipped);
    public void Fail() => End(ShowResult.Failed);

    protected override void Update()
    {
        base.Update();
        played += Math.Min(Time.RealDelta, Time.MaximumStep); // a minimised window shows no film
        if (played < length) Show();
        else End(ShowResult.Finished);
    }

    private void Show()
    {
        progress.Value = played / length;
        // Rounded up: of 5 seconds with 4.2 played it shows 1, and Update ends the film before 0
        // is reached.
        int seconds = (int)MathF.Ceiling(length - played);
        if (seconds == shownSeconds) return;
        shownSeconds = seconds;
        number.Text = seconds.ToString();
        promise.Text = promiseText.FormatLocalized(seconds);
    }

    private void End(ShowResult result) => Close(() => onEnd(result));
}
