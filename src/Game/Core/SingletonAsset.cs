namespace Game.Core;

/// <summary>A data asset of which one is loaded. <typeparamref name="T"/> is the deriving type itself.</summary>
public abstract class SingletonAsset<T> : DataAsset where T : SingletonAsset<T>
{
    /// <summary>The loaded asset, or nothing. Safe on any thread.</summary>
    public static T Instance => SingletonEngineObjectHelper<T>.GetInstance(static () => null);

    /// <summary>Who overrides this calls the base first.</summary>
    protected override void OnAssetEnabled()
    {
        if (this is T instance) SingletonEngineObjectHelper<T>.RegisterInstance(instance);
        else
            Log.Error($"[SingletonAsset] Developer error  - SingletonAsset template argument type should be its own type! "
                + $"Make sure you have {typeof(T).FullName} : SingletonAsset<{typeof(T).FullName}>");
    }

    protected override void OnAssetDestroyed() => SingletonEngineObjectHelper<T>.OnInstanceTeardown(this);
}
