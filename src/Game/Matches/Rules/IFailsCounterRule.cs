namespace Game.Matches.Rules;

/// <summary>Keeps how often the player failed of late.</summary>
public interface IFailsCounterRule
{
    void OnMatchStart();
    /// <summary>A turn is being prepared, and it is known whether the goal is reached.</summary>
    void OnPrepareTurn();
}
