using Engine.Animation;
using Engine.Interface;

namespace Game.App.Loading;

/// <summary>Clouds that cover the screen while something loads. It serves once.</summary>
public sealed class LoadingScreen : Behaviour
{
    [Field] private LoadingText loadingText;
    [Field] private Image clouds;
    [Field] private float fadeTime = 0.5f;

    public void Show(Action onShown = null) => FadeClouds(1).OnComplete(() => loadingText.Fade(true, onShown));

    /// <summary>Takes the text away, then the clouds, then itself.</summary>
    public void Hide()
    {
        loadingText.Fade(false);
        FadeClouds(0).WithDelay(fadeTime).OnComplete(() => Destroy(SceneObject));
    }

    private ValueTween FadeClouds(float alpha)
    {
        Tween.KillAll(clouds);
        return clouds.FadeTo(alpha, fadeTime);
    }
}
