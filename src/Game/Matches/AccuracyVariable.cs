/*
 * Derives a percentage from two counters and stores it as its own value. It listens to both while
 * the asset is enabled, and each change recomputes the result from their current values.
 */
using Game.Variables;

namespace Game.Matches;

/// <summary>The share of shots that potted a ball, in percent. It follows the two counters.</summary>
public class AccuracyVariable : FloatVariable
{
    [Field(Saved = false)] private IntVariable totalShotsVariable;
    [Field(Saved = false)] private IntVariable totalBallsPottedForAccuracy;

    protected override void OnAssetEnabled()
    {
        base.OnAssetEnabled();
        if (totalShotsVariable == null || totalBallsPottedForAccuracy == null) return;
        totalShotsVariable.OnValueChanged += Compute;
        totalBallsPottedForAccuracy.OnValueChanged += Compute;
        // Sets the value at once instead of waiting for the first change. The argument only fits
        // the event's signature and is not used.
        Compute(0);
    }

    protected override void OnAssetDisabled()
    {
        if (totalShotsVariable == null || totalBallsPottedForAccuracy == null) return;
        totalShotsVariable.OnValueChanged -= Compute;
        totalBallsPottedForAccuracy.OnValueChanged -= Compute;
    }

    /// <summary>
    /// No shots give 0 instead of a division by zero. 2 balls in 3 shots give 66.7, and 5 balls in
    /// 4 shots would be 125, so the clamp holds it at 100.
    /// </summary>
    private void Compute(int changed)
    {
        int shots = totalShotsVariable.Value;
        float percent = shots == 0 ? 0 : (float)totalBallsPottedForAccuracy.Value / shots * 100;
        Value = Math.Clamp(MathF.Round(percent, 1, MidpointRounding.ToEven), 0, 100);
    }
}
