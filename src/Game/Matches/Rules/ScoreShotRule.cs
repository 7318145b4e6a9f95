using Game.Levels;
using Game.Localization;
using Game.Physics;

namespace Game.Matches.Rules;

/// <summary>Gives points for one kind of shot. It hears of each contact at its instant and must not move a ball there.</summary>
public abstract class ScoreShotRule : RuleBase
{
    [Field] private ScoringSystem scoringSystem;
    /// <summary>The key of the banner's text, and how it writes its number.</summary>
    [Field] private string specialShotLabelFormat = "";
    [Field] private string specialShotNumberLabelFormat = "";

    private bool isTargetPocketRuleOn;

    protected ScoringSystem ScoringSystem => scoringSystem;

    public override bool IsActive(RulesetIndexer level)
    {
        isTargetPocketRuleOn = RulesDatabase.IsPocketRuleOn(level.PocketRule);
        return true;
    }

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

    /// <summary>Whether the ball is a target and went where it should.</summary>
    protected bool IsValidShot(Ball ball) =>
        ball.IsObjectBall && Shared.CurrentTargetBalls.Contains(ball) &&
        (!isTargetPocketRuleOn || ball.PocketOwner is not null && GameplayService.Instance.TargetPocket.IsTargetPocket(ball.PocketOwner));

    /// <summary>What the rules together know of a pot.</summary>
    protected static BallPotResult GetResultForCollision(BallPocketCollision collision) =>
        Shared.BallResults.GetResult(collision) ?? Shared.BallResults.AddValue(collision);

    /// <summary>Asks for a banner.</summary>
    protected void AddSpecialShotAnimation(SpecialShotType type, int number, float timeStamp, int? shownNumber = null)
    {
        string numberLabel = string.Format(specialShotNumberLabelFormat, shownNumber ?? number);
        Shared.SpecialShots.AddValue(
            new(type, LocalizationService.GetLocalizedText(specialShotLabelFormat), number, numberLabel, timeStamp, Shared.CurrentTurn.Value));
    }
}
