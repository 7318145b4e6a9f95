using Game.Physics;

namespace Game.Matches;

/// <summary>Hears what happens in a match. Until there is someone to tell, it only listens.</summary>
public sealed class MatchAnalytics : Behaviour
{
    public void OnStart() { }
    public void OnShotTaken() { }
    public void OnBallPotted(Ball ball) { }
    public void OnClearLevel() { }
    public void OnOutOfShots() { }
    public void OnDismiss() { }
    public void OnMatchRestart() { }
}
