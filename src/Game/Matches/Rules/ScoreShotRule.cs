using Game.Physics;

namespace Game.Matches.Rules;

/// <summary>Gives points for one kind of shot. It hears of each contact at its instant and must not move a ball there.</summary>
public abstract class ScoreShotRule : RuleBase
{
    /// <summary>A match starts.</summary>
    public virtual void OnMatchStart() { }
    /// <summary>A turn is being prepared, and target balls and pocket are known.</summary>
    public virtual void OnPrepareTurn() { }
    public virtual void OnBallBallCollision(BallBallCollision collision) { }
    public virtual void OnBallLineCollision(BallLineCollision collision) { }
    /// <summary>Before any other rule hears of the pot. The time is that of the game, in seconds.</summary>
    public virtual void OnBallPocket(BallPocketCollision collision, ShotResults results, float timeStamp) { }
    /// <summary>All balls have come to rest.</summary>
    public virtual void OnShotEnd(ShotResults results) { }
}
