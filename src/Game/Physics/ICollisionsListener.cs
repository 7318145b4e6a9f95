namespace Game.Physics;

/// <summary>
/// Hears of each contact while the balls move. It sees them at the instant of the contact and must not move any, nor
/// start a shot.
/// </summary>
public interface ICollisionsListener
{
    void OnBallPocketCollision(BallPocketCollision collision);
    void OnBallBallCollision(BallBallCollision collision);
    void OnBallLineCollision(BallLineCollision collision);
    void OnBallPointCollision(BallPointCollision collision);
}
