namespace Game.Physics.Simulation;

/// <summary>Hears of everything that happens to the balls, at the moment it happens.</summary>
public interface ISimulationListener
{
    /// <summary>A pocket has taken the ball; its phase and pocket are set.</summary>
    void OnCaptured(BallBody ball);
    /// <summary>A captured ball has rolled out of sight and is out of the simulation.</summary>
    void OnLeftTable(BallBody ball);
    /// <summary>Two things have met, and their speeds have changed.</summary>
    void OnContact(in Contact contact);
}
