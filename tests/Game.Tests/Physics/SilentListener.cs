/*
 * Takes the simulation's callbacks and drops them, for tests that only watch the balls.
 */
using Game.Physics.Simulation;

namespace Game.Tests.Physics;

internal sealed class SilentListener : ISimulationListener
{
    public void OnCaptured(BallBody ball) { }
    public void OnLeftTable(BallBody ball) { }
    public void OnContact(in Contact contact) { }
}
