using System.Collections;

namespace Game.Core.Pools;

public static class SimplePoolExtensions
{
    /// <summary>Gives the object back after so many seconds of game time, unless it has gone by then.</summary>
    public static SceneObject DespawnAfterSeconds(this SceneObject sceneObject, float seconds)
    {
        CoroutineSurrogate.StartCoroutine(Despawn(sceneObject, seconds));
        return sceneObject;
    }

    private static IEnumerator Despawn(SceneObject sceneObject, float seconds)
    {
        yield return new WaitSeconds(seconds);
        if (sceneObject != null) SimplePool.Despawn(sceneObject);
    }
}
