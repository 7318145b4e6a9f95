using System.Collections;
using Game.Core;

namespace Game.App;

/// <summary>One step on the way into a scene. Others can wait until it is ready.</summary>
public abstract class LoadOperation : DataAsset
{
    /// <summary>Done once, it stays done for the run.</summary>
    [Field] private bool oneShot;
    [Field] private bool waitForCompletion = true;
    [Field] private bool async;
    [Field] private LoadOperation[] dependencies = [];

    private bool hasEnded;

    /// <summary>Whether the transition, and the steps that depend on this one, wait for it.</summary>
    public bool WaitForCompletion => waitForCompletion;
    /// <summary>Whether the steps that follow may start meanwhile.</summary>
    public bool Async => async;
    public IReadOnlyList<LoadOperation> Dependencies => dependencies;
    /// <summary>Whether it was started since its last reset.</summary>
    public bool RanOnce { get; private set; }
    public bool IsReady => RanOnce && hasEnded;

    /// <summary>Does the step's work. Whatever comes of it, the step is ready when this ends.</summary>
    protected abstract IEnumerator LoadInternalEnumerator();

    public virtual bool MayRun() => !oneShot || !RanOnce;

    /// <summary>Lets the step run again. One that is done for the run needs force.</summary>
    public virtual void ResetOperation(bool force)
    {
        if (oneShot && !force) return;
        hasEnded = false;
        RanOnce = false;
    }

    /// <summary>Runs the step once.</summary>
    public IEnumerator LoadEnumerator()
    {
        RanOnce = true;
        yield return CoroutineSurrogate.StartCoroutine(Work()); // on its own, so that its fault ends only itself
        hasEnded = true;
    }

    /// <summary>Waits until the step has ended, frame by frame.</summary>
    public IEnumerator WaitForCompletionEnumerator()
    {
        while (!hasEnded) yield return null;
    }

    public override string ToString()
    {
        string dependsOn = dependencies.Length == 0 ? "" : $"Dependencies: {string.Concat(dependencies.Select(static step => step.Name))}\n";
        return $"LoadOperation: {Name}\n{dependsOn}Is Async: {async}\nRan Once: {RanOnce}\nIs Ready: {IsReady}";
    }

    private IEnumerator Work()
    {
        yield return LoadInternalEnumerator();
    }
}
