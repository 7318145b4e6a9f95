/*
 * Fades the label beside it, and once it has faded in, rewrites it at intervals with a changing
 * number of dots until the next fade ends.
 */
using System.Collections;
using Engine.Animation;
using Engine.Interface;
using Game.Localization;

namespace Game.App.Loading;

/// <summary>A text that fades in and out, with dots that count while it waits.</summary>
public sealed class LoadingText : Behaviour
{
    private const int MostDots = 3;

    [Field] private float fadeTime = 0.5f;
    [Field] private float dotsAnimTime = 0.4f;

    private Label text;
    private string loadingString;

    public void Fade(bool fadeIn, Action onEnd = null)
    {
        SceneObject.SetActive(true);
        Tween.KillAll(text);
        text.FadeTo(fadeIn ? 1 : 0, fadeTime).OnComplete(() =>
        {
            // Ends the former count before another may start, so that two never write to the same
            // label.
            StopAllRoutines();
            text.Text = loadingString;
            if (fadeIn) StartRoutine(CountDots());
            else SceneObject.SetActive(false);
            onEnd?.Invoke();
        });
    }

    protected override void Initialize()
    {
        text = GetComponent<Label>();
        loadingString = text.Text;
        LocalizedText localized = GetComponent<LocalizedText>();
        // While dots are counted, a new translation appears with the next step, which reads
        // loadingString afresh.
        if (localized != null) localized.OnTextUpdated += translated => loadingString = translated;
    }

    private IEnumerator CountDots()
    {
        // With MostDots at 3 the dots go 1, 2, 3, 0, 1 and so on; only StopAllRoutines or the
        // object's end stops them.
        for (int dots = 1; ; dots = dots == MostDots ? 0 : dots + 1)
        {
            text.Text = $"{loadingString} {new string('.', dots)}";
            yield return new WaitSeconds(dotsAnimTime);
        }
    }
}
