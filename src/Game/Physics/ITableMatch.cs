namespace Game.Physics;

/// <summary>What a table asks of the match that is played on it.</summary>
public interface ITableMatch
{
    /// <summary>The speed that the current cue gives at full power.</summary>
    float FullShotPower { get; }

    // While the balls move, at the instant of each contact. Nothing may move a ball there.
    void HandleBallPocketCollision(BallPocketCollision collision);
    void HandleBallCollision(BallBallCollision collision);
    /// <summary>Only balls in play count, and only straight cushions, not their end points.</summary>
    void HandleCushionCollision(BallLineCollision collision);

    /// <summary>Everything has come to rest: once for each shot.</summary>
    void HandleShotResults();
}
