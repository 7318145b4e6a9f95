namespace Game.Core.Bootstrap;

/// <summary>The services that start with the game, in their order.</summary>
public sealed class BootstrapSettings : ResourceAssetSingleton<BootstrapSettings>
{
    [Field] private AssetServiceBase[] services = [];

    /// <summary>Those that the program itself lists. A release comes too late to start others, and must not hide these.</summary>
    public IReadOnlyList<AssetServiceBase> Services { get; private set; } = [];

    /// <summary>The first service of this type, or of one derived from it.</summary>
    public T GetService<T>() where T : AssetServiceBase
    {
        foreach (AssetServiceBase service in Services)
            if (service is T found) return found;
        return null;
    }

    /// <summary>Starts all services. One that fails keeps those after it from starting.</summary>
    public void Initialize()
    {
        foreach (AssetServiceBase service in Services)
        {
            try
            {
                service.Initialize();
            }
            catch
            {
                Log.Error($"The game cannot start: {service} failed, and the services after it wait for it.");
                throw;
            }
        }
    }

    protected override void OnAssetEnabled() => Services = services;
}
