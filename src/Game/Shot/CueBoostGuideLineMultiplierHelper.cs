namespace Game.Shot;

/// <summary>Passes the length that an animation gives the guideline on to it, as long as the animation is to be seen.</summary>
public sealed class CueBoostGuideLineMultiplierHelper : Behaviour
{
    [Field] private float lengthMultiplierValue = 1;

    protected override void LateUpdate() => ShotVariables.Instance.GuideLengthMultiplier.Value = lengthMultiplierValue;

    protected override void Deactivate()
    {
        // A shot may come before the line has its full length.
        ShotVariables.Instance.GuideLengthMultiplier.Value = 1;
        ShotVariables.Instance.CanShowBoostAnimation.Value = false;
    }
}
