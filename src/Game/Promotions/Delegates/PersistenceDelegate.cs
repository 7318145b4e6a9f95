namespace Game.Promotions.Delegates;

/// <summary>Whose offers are saved.</summary>
public abstract class PersistenceDelegate
{
    /// <summary>Nothing for whoever is playing.</summary>
    public virtual string UserId => null;
}

public sealed class DefaultPersistenceDelegate : PersistenceDelegate;
