namespace Game.App;

/// <summary>Notices when the player comes back after a long time.</summary>
public interface IIdleWatch
{
    event Action OnAppBackgroundIdleTimeExpiredEvent;
}
