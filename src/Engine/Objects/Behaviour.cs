using System.Collections;
using Engine.Routines;
using Engine.Running;

namespace Engine.Objects;

/// <summary>
/// A component with a life of its own. Hooks run in the order of their declaration here; a fault in one is logged
/// and ends only that call.
/// </summary>
public abstract class Behaviour : Component
{
    private bool enabled = true, isRetired;
    private List<Routine> routines;
    private Lifetime activeTime;

    /// <summary>Once, before anything else, when the object is first active.</summary>
    protected virtual void Initialize() { }
    /// <summary>Each time the component becomes active and enabled.</summary>
    protected virtual void Activate() { }
    /// <summary>Once, before the first update.</summary>
    protected virtual void Begin() { }
    protected virtual void Update() { }
    /// <summary>Every frame, after all updates, routines and animations.</summary>
    protected virtual void LateUpdate() { }
    protected virtual void Deactivate() { }
    protected virtual void Teardown() { }
    protected virtual void Focused(bool focused) { }
    protected virtual void Paused(bool paused) { }
    protected virtual void Quitting() { }

    /// <summary>The component's own flag. A disabled component gets no updates, but its methods still work.</summary>
    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value) return;
            enabled = value;
            if (!IsInitialized || !SceneObject.IsActiveInHierarchy) return;
            if (value) TurnOn();
            else TurnOff();
        }
    }

    public bool IsActiveAndEnabled => enabled && SceneObject.IsActiveInHierarchy;

    /// <summary>Ends when the component is next deactivated. For what <see cref="Activate"/> subscribes to.</summary>
    protected Lifetime WhileActive => activeTime ??= new();

    internal bool IsInitialized { get; private set; }
    internal bool IsOn { get; private set; }
    internal bool HasBegun { get; private set; }

    /// <summary>Runs the steps up to their first wait, then goes on frame by frame until they or this object end.</summary>
    public Routine StartRoutine(IEnumerator steps)
    {
        if (isRetired || !SceneObject.IsActiveInHierarchy)
        {
            Log.Warning($"{this} cannot start a routine while it is inactive.");
            return Routine.Finished;
        }
        Routine routine = new(steps);
        routines ??= [];
        routines.RemoveAll(static old => old.IsDone);
        routines.Add(routine);
        routine.Start();
        return routine;
    }

    public void StopRoutine(Routine routine) => routine?.Stop();

    public void StopAllRoutines()
    {
        if (routines == null) return;
        List<Routine> stopped = routines;
        routines = null;
        foreach (Routine routine in stopped) routine.Stop();
    }

    /// <summary>Sets the flag of a component that is still being built.</summary>
    internal void SetDormantEnabled(bool value) => enabled = value;

    internal void InitializeOnce()
    {
        if (IsInitialized) return;
        IsInitialized = true;
        Guard.Call(Initialize);
    }

    internal void TurnOn()
    {
        if (IsOn || !enabled || isRetired) return;
        IsOn = true;
        Schedule.Add(this);
        Guard.Call(Connect);
        Guard.Call(Activate);
    }

    internal void TurnOff()
    {
        if (!IsOn) return;
        IsOn = false;
        Schedule.Remove(this);
        activeTime?.End();
        activeTime = null;
        Guard.Call(Disconnect);
        Guard.Call(Deactivate);
    }

    internal void BeginOnce()
    {
        if (HasBegun) return;
        HasBegun = true;
        Guard.Call(Begin);
    }

    /// <summary>The engine's own part of becoming active, which a game's class cannot forget to call.</summary>
    internal virtual void Connect() { }
    internal virtual void Disconnect() { }

    internal void CallUpdate() => Update();
    internal void CallLateUpdate() => LateUpdate();
    internal void CallFocused(bool focused) => Focused(focused);
    internal void CallPaused(bool paused) => Paused(paused);
    internal void CallQuitting() => Quitting();

    internal override void Retire()
    {
        if (isRetired) return;
        isRetired = true;
        StopAllRoutines();
        TurnOff();
        activeTime?.End();
        EndLife();
        if (IsInitialized) Guard.Call(Teardown);
    }
}
