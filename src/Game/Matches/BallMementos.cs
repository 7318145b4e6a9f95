/*
 * Snapshots for undo, nested in three levels: a ball, a set of balls, and an ordered array of
 * sets. Creating a memento reads the target's state at that moment, and LoadToTarget writes it
 * back from the outer level to the inner one. The history elements create the mementos for their
 * variable.
 */
using System.Numerics;
using Game.Physics;
using Game.Variables.History;

namespace Game.Matches;

/// <summary>Where a resting ball lay, how it was turned and in which state.</summary>
public sealed class BallMemento(Ball target) : Memento<Ball>(target)
{
    private readonly BallSpawner spawner = target.GetComponent<BallSpawner>();

    public Ball Ball => Target;
    public Vector2 Position { get; } = target.Position;
    public Quaternion Turn { get; } = target.Body.Turn;
    public BallState State { get; } = target.State;
    public Pocket PocketOwner { get; } = target.PocketOwner;
    /// <summary>
    /// Looks the spawner up again because an initializer cannot read another instance field. A ball
    /// without a spawner records false, which is not written back.
    /// </summary>
    public bool HasSpawned { get; } = target.GetComponent<BallSpawner>() is { HasSpawned: true };

    public override void LoadToTarget()
    {
        Target.Position = Position;
        Target.Body.Turn = Turn;
        Target.State = State;
        Target.PocketOwner = PocketOwner;
        // Without this, a ball that came on after the snapshot would still count as spawned after
        // an undo, and Spawn would skip it.
        if (spawner != null) spawner.HasSpawned = HasSpawned;
    }
}

public sealed class BallVariablesMemento(BallVariables target) : Memento<BallVariables>(target)
{
    public List<BallMemento> BallMementos { get; } = [.. (target.Values ?? []).Select(ball => new BallMemento(ball))];
    /// <summary>
    /// A copy, so later changes to the variable's array do not reach the snapshot. A null array is
    /// recorded as empty.
    /// </summary>
    public Ball[] Values { get; } = [.. target.Values ?? []];

    public override void LoadToTarget()
    {
        // Hands over a fresh copy, so the memento keeps its own array and can be loaded again.
        Target.SetValues([.. Values]);
        foreach (BallMemento ball in BallMementos) ball.LoadToTarget();
    }
}

public sealed class BallVariablesHistoryElement(BallVariables target) : HistoryElement<BallVariablesMemento, BallVariables>(target)
{
    protected override BallVariablesMemento CreateMemento() => new(Target);
}

public sealed class BallVariablesArrayVariableMemento(BallVariablesArrayVariable target) : Memento<BallVariablesArrayVariable>(target)
{
    /// <summary>
    /// Each set brings its own ball snapshots: two sets of three balls make six, and a ball in both
    /// sets is recorded twice.
    /// </summary>
    public List<BallVariablesMemento> BallVariablesMementos { get; } = [.. (target.Values ?? []).Select(balls => new BallVariablesMemento(balls))];
    public BallVariables[] Values { get; } = [.. target.Values ?? []];

    public override void LoadToTarget()
    {
        Target.SetValues([.. Values]);
        foreach (BallVariablesMemento balls in BallVariablesMementos) balls.LoadToTarget();
    }
}

public sealed class BallVariablesArrayVariableHistoryElement(BallVariablesArrayVariable target)
    : HistoryElement<BallVariablesArrayVariableMemento, BallVariablesArrayVariable>(target)
{
    protected override BallVariablesArrayVariableMemento CreateMemento() => new(Target);
}
