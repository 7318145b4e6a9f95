namespace Game.Core;

/// <summary>A component of which one exists, made when first asked for. <typeparamref name="T"/> is the deriving type itself.</summary>
public abstract class SingletonBehaviour<T> : Behaviour where T : SingletonBehaviour<T>, new()
{
    /// <summary>The one component; empty only once it has been destroyed. Safe on any thread.</summary>
    public static T Instance => SingletonEngineObjectHelper<T>.GetInstance(static () => SingletonSceneObject.SceneObject.AddComponent<T>());

    /// <summary>Who overrides this calls the base first.</summary>
    protected override void Initialize()
    {
        if (this is T instance) SingletonEngineObjectHelper<T>.RegisterInstance(instance);
        else
            Log.Error($"[SingletonBehaviour] Developer error  - SingletonBehaviour template argument type should be its own type! "
                + $"Make sure you have {typeof(T).FullName} : SingletonBehaviour<{typeof(T).FullName}>");
    }

    /// <summary>Who overrides this calls the base.</summary>
    protected override void Teardown() => SingletonEngineObjectHelper<T>.OnInstanceTeardown(this);
}

/// <summary>The scene object on which singletons made in code live.</summary>
public static class SingletonSceneObject
{
    private static readonly PerRun<SceneObject> sceneObject = new();

    public static SceneObject SceneObject
    {
        get
        {
            if (sceneObject.Value == null)
            {
                sceneObject.Value = new SceneObject("Singletons");
                EngineObject.KeepAcrossScenes(sceneObject.Value);
            }
            return sceneObject.Value;
        }
    }
}
