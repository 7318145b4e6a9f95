using Engine.Animation;
using Engine.Interface;

namespace Game.UI;

/// <summary>A place for a star, which stays empty until the star is won.</summary>
public sealed class WonStar : Behaviour
{
    private const float Seconds = 0.32f, FirstScale = 1.6f;

    [Field] private CanvasGroup star;

    public void Show(bool isWon) => star.Alpha = isWon ? 1 : 0;

    /// <summary>Lets the star drop into its place after some seconds.</summary>
    public void Appear(float delay)
    {
        star.Alpha = 0;
        star.Transform.LocalScale = new(FirstScale);
        star.FadeTo(1, Seconds / 4).WithDelay(delay);
        star.Transform.ScaleTo(1, Seconds).WithEase(Ease.BackOut).WithDelay(delay);
    }
}
