using System.Collections;
using Game.Core;

namespace Game.App;

/// <summary>
/// What has to be done on the way from one scene to another. Steps start in their order as soon as those they depend on
/// are ready; the transition is complete once nothing is left to start and every step that is waited for is ready.
/// </summary>
public sealed class SceneLoaderTransition : DataAsset
{
    [Field] private LoadOperation[] operations = [];
    [Field] private SceneIdentifier previousScene;
    [Field] private SceneIdentifier newScene;

    public event Action OnSceneTransitionCompleted;

    public IReadOnlyList<LoadOperation> Operations => operations;
    public SceneIdentifier PreviousScene => previousScene;
    public SceneIdentifier NewScene => newScene;
    public string Key => GenerateKey(previousScene.Name, newScene.Name);
    public bool IsLoading { get; private set; }
    /// <summary>The share of the steps that this run has started. Steps done once and for all are left out.</summary>
    public float Progress { get; private set; }

    public static string GenerateKey(string previous, string next) => $"{previous}->{next}";

    /// <summary>Runs the transition once.</summary>
    public IEnumerator LoadEnumerator()
    {
        IsLoading = true;
        Progress = 0;
        ResetOperations();
        while (true)
        {
            LoadOperation next = FindNextOperation();
            if (next != null)
            {
                Progress += 1f / operations.Length;
                Routine running = CoroutineSurrogate.StartCoroutine(next.LoadEnumerator());
                if (next.WaitForCompletion && !next.Async) yield return running;
            }
            else if (IsAnyAwaited(operations)) yield return null;
            else break;
        }
        Guard.CallEach(OnSceneTransitionCompleted);
        ResetOperations();
        IsLoading = false;
    }

    private LoadOperation FindNextOperation()
    {
        foreach (LoadOperation operation in operations)
            if (!operation.RanOnce && !IsAnyAwaited(operation.Dependencies) && operation.MayRun()) return operation;
        return null;
    }

    private static bool IsAnyAwaited(IReadOnlyList<LoadOperation> steps)
    {
        for (int i = 0; i < steps.Count; i++)
            if (steps[i].WaitForCompletion && !steps[i].IsReady) return true;
        return false;
    }

    /// <summary>Lets the steps run again, but for those still at work that nobody waits for.</summary>
    private void ResetOperations()
    {
        foreach (LoadOperation operation in operations)
            if (operation.WaitForCompletion || operation.IsReady) operation.ResetOperation(false);
    }
}
