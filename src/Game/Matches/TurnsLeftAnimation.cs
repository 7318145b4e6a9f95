using Game.Variables;

namespace Game.Matches;

/// <summary>
/// Asks the screen to turn the turns left at a win into score. Who takes the request scores each of them with
/// <see cref="ScoringSystem.OnMatchEndSingleTurnScore"/> and then calls <see cref="OnFinished"/> once. If nobody does, the rule scores them.
/// </summary>
public sealed class TurnsLeftAnimationData(int turnsLeft, Action onFinished)
{
    public int TurnsLeft { get; } = turnsLeft;
    public Action OnFinished { get; } = onFinished;
    public bool IsTaken { get; set; }
    /// <summary>How many of the turns have become score.</summary>
    public int Scored { get; set; }
}

public sealed class TurnsLeftAnimationDataVariable : Variable<TurnsLeftAnimationData>;
