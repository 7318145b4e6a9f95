namespace Game.Core.Bootstrap;

/// <summary>A service that starts with the game and lives for the whole run.</summary>
public abstract class AssetServiceBase : DataAsset
{
    /// <summary>Called once, after the first scene has loaded. What takes longer goes on by itself.</summary>
    public abstract void Initialize();
}
