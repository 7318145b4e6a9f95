using System.Collections;
using Engine.Animation;
using Engine.Interface;
using Game.Localization;

namespace Game.App.Loading;

/// <summary>Shows how far a transition has come, with a ball that rolls ahead and captions that change.</summary>
public sealed class LoadingBar : Behaviour
{
    [Field] private SceneLoaderTransition backgroundToLoadingTransition;
    [Field] private UIRect fill;
    [Field] private UIRect ball;
    [Field] private float smoothTime = 1;
    [Field] private float maxSpeed = 1;
    /// <summary>The step that brings the player's language. Until then nothing is said.</summary>
    [Field] private LoadOperation localization;
    /// <summary>All texts of the screen.</summary>
    [Field] private SceneObject words;
    [Field] private Label caption;
    [Field] private float secondsPerCaption = 3;

    private float shown, velocity;

    protected override void Begin() => StartRoutine(ShowCaptions());

    protected override void Update()
    {
        shown = Damping.Smooth(shown, backgroundToLoadingTransition.Progress, ref velocity, smoothTime, Time.Delta, maxSpeed);
        fill.AnchorMax = new(shown, 1);
        ball.LocalAngle = -360 * fill.Width / (MathF.PI * ball.Height);
    }

    /// <summary>Shows each caption once, in any order; the last one stays.</summary>
    private IEnumerator ShowCaptions()
    {
        yield return localization.WaitForCompletionEnumerator();
        words.SetActive(true);
        List<string> left = [.. LocalizationKeys.LOADING_TIPS.Localize().Split('\n', StringSplitOptions.RemoveEmptyEntries)];
        if (left.Count == 0) Log.Error("Could not find Loading Bar captions");
        while (left.Count > 0)
        {
            int next = RandomNumbers.Range(0, left.Count);
            caption.Text = left[next];
            left.RemoveAt(next);
            yield return new WaitSeconds(secondsPerCaption);
        }
    }
}
