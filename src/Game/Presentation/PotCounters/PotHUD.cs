using Engine.Animation;
using Engine.Interface;
using Game.Matches;
using Game.Physics;

namespace Game.Presentation.PotCounters;

/// <summary>Counts the balls that have to be potted. The level's <see cref="HUDRule"/> says which kind of counter does.</summary>
public abstract class PotHUD : Behaviour, IPotHud
{
    [Field] private Label hudLabel;

    protected static MatchVariables Shared => MatchVariables.Instance;
    protected static IEnumerable<Ball> ObjectBalls => Shared.CurrentBalls.Values.Where(static ball => ball != null && ball.IsObjectBall);

    protected int Potted { get; private set; }
    protected abstract int Total { get; }

    public virtual void Restart() { }

    protected override void Begin()
    {
        Shared.PottedTargetBalls.Subscribe(this, _ => Refresh());
        Shared.CurrentBalls.Subscribe(this, _ => Refresh());
        Refresh();
    }

    /// <summary>Called once for each change that adds balls, however many.</summary>
    protected virtual void OnPotted()
    {
        hudLabel.Transform.LocalScale = new(1.35f);
        hudLabel.Transform.ScaleTo(1, 0.32f).WithEase(Ease.BackOut);
    }

    private void Refresh()
    {
        int before = Potted;
        Potted = Shared.PottedTargetBalls.Values?.Length ?? 0;
        hudLabel.Text = $"{Potted}/{Total}";
        if (Potted > before) OnPotted();
    }
}

/// <summary>For levels in which every ball counts.</summary>
public sealed class PotGenericHUD : PotHUD
{
    protected override int Total => ObjectBalls.Count();
}

/// <summary>For levels with marked balls. It shows the first of them.</summary>
public sealed class PotTargetHUD : PotHUD
{
    [Field] private HUDBallConfiguration hudBallConfig;
    [Field] private HUDBall targetBall;

    private int totalTargets;

    protected override int Total => totalTargets;

    protected override void Begin()
    {
        Ball[] targets = [.. ObjectBalls.Where(static ball => ball.GetComponent<BallTargetter>() is { IsTarget: true })];
        totalTargets = targets.Length > 0 ? targets.Length : Shared.CurrentBalls.Values.Length - 1;
        if (targets.Concat(ObjectBalls).FirstOrDefault() is { } first) targetBall.Setup(hudBallConfig.EntryForBall(first));
        base.Begin();
    }
}

/// <summary>For levels with an order. It shows the balls that come next.</summary>
public sealed class PotSequenceHUD : PotHUD
{
    [Field] private PotSequenceHUDAnimationsManager animationsManager;

    private static Ball[] Order => Shared.CurrentBallSequence.Values ?? [];

    protected override int Total => Order.Length;

    public override void Restart() => animationsManager.TrySetBallsSequence([.. Order.Skip(Potted)], cancelAnimation: true);

    protected override void Begin()
    {
        Shared.CurrentBallSequence.Subscribe(this, balls => animationsManager.TrySetBallsSequence(balls, cancelAnimation: false));
        animationsManager.TrySetBallsSequence(Order, cancelAnimation: false);
        base.Begin();
    }

    protected override void OnPotted()
    {
        base.OnPotted();
        animationsManager.PlayOrEnqueuePotAnimation();
    }
}
