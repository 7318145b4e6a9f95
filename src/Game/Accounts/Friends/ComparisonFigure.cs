/*
 * Runs three tweens side by side over one figure: the number counts from 0, the height grows from
 * nothing and the label changes colour. They share one delay and have this object as owner, which
 * is how a new count-up removes the last one's tweens and how Complete finishes them early.
 */
using System.Globalization;
using Engine.Animation;
using Engine.Drawing;
using Engine.Interface;

namespace Game.Accounts.Friends;

/// <summary>A figure that rises and counts up; the better of two does so with a bounce, on a plate.</summary>
public sealed class ComparisonFigure : Behaviour
{
    [Field] private Label number;
    [Field] private Image plate;
    [Field] private Color winnerColor;
    [Field] private Color loserColor;
    [Field] private int decimals;
    [Field] private string suffix = "";
    [Field] private float statsAnimationDuration = 0.5f;

    public void CountUp(float value, bool isAhead, float delay)
    {
        Tween.KillAll(this);
        plate.Enabled = isAhead;
        // Flat at once, so that it doesn't stand at its old height while the delay runs.
        ShowHeight(0);
        Play(Tween.Value(0, value, statsAnimationDuration, ShowNumber));
        Play(Tween.Value(0, 1, statsAnimationDuration, ShowHeight).WithEase(isAhead ? Ease.BackOut : Ease.CircOut));
        Play(number.ColorTo(isAhead ? winnerColor : loserColor, statsAnimationDuration));

        void Play(Tween tween) => tween.WithDelay(delay).OwnedBy(this);
    }

    public void Complete() => Tween.CompleteAll(this);

    /// <summary>
    /// With decimals at 1 and "%" as suffix, 12.34 shows as 12.3%.
    /// </summary>
    private void ShowNumber(float value) => number.Text = Math.Round((double)value, decimals).ToString($"F{decimals}", CultureInfo.InvariantCulture) + suffix;

    private void ShowHeight(float share) => Transform.LocalScale = new(1, share, 1);
}
