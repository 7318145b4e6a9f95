/*
 * Holds, for each type T, one State per run: the instance and whether it was torn down. Singletons
 * report themselves through RegisterInstance and OnInstanceTeardown; callers ask through
 * GetInstance, which answers from the state or sends Find to the main thread and waits for it.
 * Both ways of filling the state end in Keep, and once teardown has set the flag, GetInstance
 * answers null for the rest of the run.
 */
namespace Game.Core;

/// <summary>Keeps the one instance of a singleton type. Any thread may ask; the main thread does the finding.</summary>
internal static class SingletonEngineObjectHelper<T> where T : EngineObject
{
    private sealed class State
    {
        /// <summary>
        /// Volatile, because GetInstance reads it on the calling thread while Find writes it on the
        /// main one.
        /// </summary>
        public volatile T Instance;
        public volatile bool WasDestroyed;
    }

    private static readonly PerRun<State> state = new(static () => new State());

    /// <summary>Whether the instance has gone. It is never made anew in the same run.</summary>
    public static bool WasDestroyed => state.Value.WasDestroyed;

    /// <summary>The instance: the registered one, else one that is loaded, else what <paramref name="supplier"/> makes.</summary>
    public static T GetInstance(Func<T> supplier)
    {
        State current = state.Value;
        if (current.WasDestroyed)
        {
            Log.Warning($"[SingletonEngineObject] Instance '{typeof(T).FullName}' already destroyed on application quit. Won't create again - returning null.");
            return null;
        }
        return current.Instance != null ? current.Instance : FindOnMainThread(current, supplier);
    }

    public static void RegisterInstance(T instance)
    {
        State current = state.Value;
        if (current.Instance == null) Keep(current, instance);
        else if (current.Instance != instance)
        {
            LogMultipleInstances();
            EngineObject.Destroy(instance);
        }
    }

    public static void OnInstanceTeardown(EngineObject gone)
    {
        // A duplicate destroyed by RegisterInstance or Find is not the kept instance, so its
        // teardown leaves the singleton usable.
        if (ReferenceEquals(gone, state.Value.Instance)) state.Value.WasDestroyed = true;
    }

    private static T FindOnMainThread(State current, Func<T> supplier)
    {
        EngineThreadDispatcher.InvokeAndWait(() => Find(current, supplier));
        return current.Instance;
    }

    private static void Find(State current, Func<T> supplier)
    {
        // Several threads may have asked for a search before the first one ran; the later ones
        // stop here and do not call the supplier again.
        if (current.Instance != null) return;
        IReadOnlyList<T> loaded = Loaded.All<T>();
        T instance = loaded.Count > 0 ? loaded[0] : supplier();
        if (instance != null) Keep(current, instance);
        if (loaded.Count < 2) return;
        LogMultipleInstances();
        for (int i = 1; i < loaded.Count; i++) EngineObject.Destroy(loaded[i]);
    }

    private static void Keep(State current, T instance)
    {
        current.Instance = instance;
        EngineObject.KeepAcrossScenes(instance);
    }

    private static void LogMultipleInstances() =>
        Log.Error($"[SingletonEngineObject] Something went really wrong  - there should never be more than 1 {typeof(T).FullName} singleton!");
}
