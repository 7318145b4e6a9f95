namespace Game.Promotions.Delegates;

/// <summary>What offers may know about the player.</summary>
public interface IDataAccessDelegate
{
    /// <summary>The value that the game gives this number, or nothing.</summary>
    object Execute(int methodId, object[] parameters);
}
