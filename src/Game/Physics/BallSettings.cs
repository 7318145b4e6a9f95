namespace Game.Physics;

/// <summary>What all balls have in common.</summary>
public sealed class BallSettings : DataAsset
{
    [Field] private float ballInPocketSpeed = 1.5f;
    [Field] private float ballTowardsPocketSpeed = 120;
    [Field] private float cushionSpinRatio = 0.54f;
    [Field] private float massDensity = 1.667f;
    [Field] private float ballPositionRandomOffset = 0.01f;

    /// <summary>How strongly a captured ball is drawn away under the cloth.</summary>
    public float BallInPocketSpeed => ballInPocketSpeed;
    /// <summary>How strongly a pocket draws the balls inside its radius.</summary>
    public float BallTowardsPocketSpeed => ballTowardsPocketSpeed;
    /// <summary>Share of the normal speed that a cushion turns into spin.</summary>
    public float CushionSpinRatio => cushionSpinRatio;
    public float MassDensity => massDensity;
    /// <summary>How far the balls of a fresh rack may lie apart from where they belong.</summary>
    public float BallPositionRandomOffset => ballPositionRandomOffset;
}
