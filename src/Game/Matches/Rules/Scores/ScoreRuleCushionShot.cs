using Game.Physics;

namespace Game.Matches.Rules.Scores;

/// <summary>Points for a pot by way of a cushion: that of the ball itself, or of the one that sent it off.</summary>
public sealed class ScoreRuleCushionShot : ScoreShotRule
{
    private readonly List<BallBallCollision> ballCollisions = [];
    private readonly List<BallLineCollision> cushionCollisions = [];

    public override void OnPrepareTurn()
    {
        ballCollisions.Clear();
        cushionCollisions.Clear();
    }

    public override void OnBallLineCollision(BallLineCollision collision) => cushionCollisions.Add(collision);
    public override void OnBallBallCollision(BallBallCollision collision) => ballCollisions.Add(collision);

    public override void OnBallPocket(BallPocketCollision collision, ShotResults results, float timeStamp)
    {
        BallPotResult result = GetResultForCollision(collision);
        result.IsCushion = IsValidShot(collision.Ball) && CameOffCushion(collision);
        if (!result.IsCushion) return;
        ScoringSystem.OnCushionShot();
        AddSpecialShotAnimation(SpecialShotType.Cushion, 0, timeStamp);
    }

    private bool CameOffCushion(BallPocketCollision pot)
    {
        if (HasShotCushionCollision(pot.Ball, pot.TimeStamp, pot.Pocket)) return true;
        BallBallCollision last = ballCollisions.FindLast(hit => (hit.BallA == pot.Ball || hit.BallB == pot.Ball) && hit.TimeStamp <= pot.TimeStamp);
        return last is not null && HasShotCushionCollision(last.BallA == pot.Ball ? last.BallB : last.BallA, last.TimeStamp, pot.Pocket);
    }

    /// <summary>Whether the ball met a cushion by then, the jaws of the pocket left aside.</summary>
    private bool HasShotCushionCollision(Ball ball, long until, Pocket pocket) => cushionCollisions.Exists(hit =>
        hit.Ball == ball && hit.TimeStamp <= until && !pocket.IsPointInCushionArea(hit.PointA) && !pocket.IsPointInCushionArea(hit.PointB));
}
