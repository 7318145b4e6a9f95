using Engine.Interface;

namespace Game.Cues;

/// <summary>A cue's three statistics as numbers and bars.</summary>
public sealed class CueVisualStatistics : Behaviour
{
    [Field] private Label forceValue, aimValue, spinValue;
    [Field] private Image forceImage, aimImage, spinImage;
    /// <summary>As wide as a full bar.</summary>
    [Field] private UIRect imageWidthAnchor;
    /// <summary>How much of a bar is filled at the least.</summary>
    [Field] private float minRatio = 0.1f;

    public void SetData(CueData cue)
    {
        if (cue == null) return;
        Show(cue.Force, forceValue, forceImage);
        Show(cue.Aim, aimValue, aimImage);
        Show(cue.Spin, spinValue, spinImage);
    }

    private void Show(int points, Label number, Image bar)
    {
        number.Text = $"{points}";
        bar.UIRect.Width = float.Lerp(minRatio, 1, Math.Clamp(points / CueData.MaxCueStatValue, 0, 1)) * imageWidthAnchor.Width;
    }
}
