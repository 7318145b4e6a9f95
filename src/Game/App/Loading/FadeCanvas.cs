using System.Collections;
using Engine.Drawing;
using Engine.Input;
using Engine.Interface;
using Game.Core;
using Game.Variables.Commands;

namespace Game.App.Loading;

/// <summary>Darkens and clears the whole screen. "Out" means dark; from its first moment on, nothing below can be pressed.</summary>
public sealed class FadeCanvas : Behaviour
{
    /// <summary>Frames in which a new scene builds itself up before there is anything to see.</summary>
    private const int FramesToBuild = 3;

    [Field] private Image fadeImage;
    [Field] private bool fadeOutOnStart;
    [Field] private bool fadeInOnStart;
    [Field] private float fadeDuration = 0.5f;
    [Field(Optional = true)] private ScriptableEvent triggerEvent;

    private bool isLeaving;

    /// <summary>Whether a screen is being darkened, or is dark, because another takes its place.</summary>
    public static bool IsScreenLeaving => Loaded.All<FadeCanvas>().Any(static canvas => canvas.isLeaving);

    public void FadeOut(Action onEnd = null) => StartRoutine(FadeOutEnumerator(onEnd));
    public void FadeIn(Action onEnd = null) => Fade(1, 0, onEnd);
    public void Fade(float start, float end, Action onEnd) => StartRoutine(FadeImage(start, end, fadeDuration, onEnd));

    /// <summary>Steps of a routine that fades out and ends when it is dark, or when the canvas has gone with its scene.</summary>
    public IEnumerator FadeOutEnumerator(Action onEnd = null)
    {
        isLeaving = true;
        Input.WithholdBackKey(this);
        return FadeImage(0, 1, fadeDuration, onEnd);
    }

    public void SetFadeAlpha(float alpha)
    {
        fadeImage.SetAlpha(alpha);
        fadeImage.Canvas.HidesAllBelow = alpha >= 1;
    }

    /// <summary>Whether the game has only just started. What it shows first shall be seen at once.</summary>
    private static bool IsFirstPicture => Time.Frame <= 1;

    /// <summary>Runs the fade that belongs to the start, once; then the canvas has done its work.</summary>
    public void OnStart()
    {
        if (triggerEvent != null) triggerEvent.OnTriggered -= OnStart;
        if (fadeOutOnStart) FadeOut(Vanish);
        else if (fadeInOnStart) StartRoutine(IsFirstPicture ? FadeImage(1, 0, 0, Vanish) : Uncover());
    }

    protected override void Begin()
    {
        if (triggerEvent == null)
        {
            OnStart();
            return;
        }
        if (fadeOutOnStart) SetFadeAlpha(0);
        else if (fadeInOnStart) SetFadeAlpha(1);
        triggerEvent.OnTriggered += OnStart;
    }

    protected override void Deactivate()
    {
        if (triggerEvent != null) triggerEvent.OnTriggered -= OnStart;
    }

    private void Vanish() => Destroy(SceneObject);

    private IEnumerator Uncover()
    {
        SetFadeAlpha(1);
        for (int i = 0; i < FramesToBuild || Pictures.AreBeingDrawn; i++) yield return null;
        yield return FadeImage(1, 0, fadeDuration, Vanish);
    }

    private IEnumerator FadeImage(float start, float end, float duration, Action onEnd)
    {
        for (float elapsed = 0; elapsed < duration; elapsed += Time.Delta)
        {
            SetFadeAlpha(start + (end - start) * elapsed / duration);
            yield return null;
            if (this == null) yield break;
        }
        SetFadeAlpha(end);
        onEnd?.Invoke();
    }
}
