namespace Game.Core.Bootstrap;

/// <summary>A service found by its own type.</summary>
public abstract class BootstrapServiceBase<T> : AssetServiceBase where T : BootstrapServiceBase<T>
{
    private static readonly PerRun<T> instance = new();

    /// <summary>The service, started or not; nothing if the game runs without it.</summary>
    public static T Instance
    {
        get
        {
            if (instance.Value == null) instance.Value = BootstrapSettings.Instance.GetService<T>();
            return instance.Value;
        }
    }
}
