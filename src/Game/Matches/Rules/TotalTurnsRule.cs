namespace Game.Matches.Rules;

/// <summary>Counts the turns, gives the player the cue, and turns a reached goal into a win.</summary>
public abstract class TotalTurnsRule : RuleBase
{
    private MatchStateVariable followed;

    public abstract bool HasUnlimitedTurns { get; }
    /// <summary>The turns left, with the one that is being played.</summary>
    public abstract int RemainingTurns { get; }

    /// <summary>A match starts.</summary>
    public virtual void PrepareTurns()
    {
        Shared.CurrentCue.Value?.Prepare();
        Shared.CurrentTurn.Value = 1;
        StopFollowing();
        followed = Shared.CurrentMatchState;
        followed.OnValueChanged += OnMatchStateChanged;
    }

    /// <summary>A turn is being prepared, and the goal rules have looked at the table.</summary>
    public virtual void StartTurn()
    {
        if (Shared.CurrentMatchState.Value == MatchState.Ongoing) Shared.CurrentCue.Value?.Prepare();
    }

    public virtual void OnShotTaken() => Shared.CurrentTurn.Value++;
    public virtual void OnShotResolved(bool didFailShot) { }

    /// <summary>What the turns left will add to the score if the match is won now.</summary>
    public virtual int ScoreOfTurnsLeft => 0;

    /// <summary>Turns the turns left at a win into score, but for those that are score already.</summary>
    public virtual void ScoreTurnsLeft() { }

    public override void OnMatchEnd() => StopFollowing();

    /// <summary>The goal is reached: does what is left to do and declares the win.</summary>
    protected abstract void FinishMatch();

    private void OnMatchStateChanged(MatchState state)
    {
        if (state != MatchState.PrepareWin) return;
        StopFollowing();
        FinishMatch();
    }

    private void StopFollowing()
    {
        if (followed != null) followed.OnValueChanged -= OnMatchStateChanged;
        followed = null;
    }
}
