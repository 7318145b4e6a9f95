namespace Game.Promotions.Delegates;

/// <summary>Whose offers are saved.</summary>
public abstract class PersistenceDelegate
{
    /// <summary>Nothing for whoever is playing.</summary>
    public virtual string UserId => null;

    /// <summary>Otherwise nothing is saved, and every offer is loaded as new.</summary>
    public virtual bool Remembers => true;
}

public sealed class DefaultPersistenceDelegate : PersistenceDelegate;
