using System.Reflection;
using Engine.Running;

namespace Engine.Objects;

/// <summary>
/// Something that happens to an object, such as a click. Content lists what it calls ("#Popup.Close",
/// "@GiveCoins.Execute"); code may add listeners.
/// </summary>
[Fields]
public sealed class AuthoredEvent
{
    [Field] private List<AuthoredCall> calls = [];
    private Action listeners;

    public void Add(Action listener) => listeners += listener;
    public void Remove(Action listener) => listeners -= listener;
    public void RemoveAll() => listeners = null;

    internal void SetCalls(List<AuthoredCall> authored) => calls = authored;

    /// <summary>Runs the authored calls, then the listeners; the fault of one does not stop the others.</summary>
    public void Invoke()
    {
        foreach (AuthoredCall call in calls) Guard.Call(call.Invoke);
        Guard.CallEach(listeners);
    }
}

/// <summary>An authored call of a public method, with or without one argument.</summary>
[Fields]
public sealed class AuthoredCall
{
    [Field] private EngineObject target;
    [Field] private string method = "";
    [Field] private string argument;
    private Action prepared;

    public AuthoredCall()
    {
    }

    public AuthoredCall(EngineObject target, string method, string argument)
    {
        this.target = target;
        this.method = method;
        this.argument = argument;
    }

    public void Invoke() => (prepared ??= Prepare())();

    /// <summary>The object, or the component on it, that has the method; null if there is none.</summary>
    internal static (EngineObject Owner, MethodInfo Method) Resolve(EngineObject target, string method, bool hasArgument)
    {
        IEnumerable<EngineObject> owners = target is SceneObject sceneObject ? [sceneObject, .. sceneObject.Components] : [target];
        foreach (EngineObject owner in owners)
            foreach (MethodInfo candidate in owner.GetType().GetMethods(BindingFlags.Instance | BindingFlags.Public))
                if (candidate.Name == method && candidate.GetParameters().Length == (hasArgument ? 1 : 0)) return (owner, candidate);
        return default;
    }

    private Action Prepare()
    {
        (EngineObject owner, MethodInfo found) = Resolve(target, method, argument != null);
        if (found == null) throw new MissingMethodException($"{target} has no public method {method} that can be called from content.");
        if (argument == null && found.ReturnType == typeof(void)) return found.CreateDelegate<Action>(owner);
        object[] arguments = argument == null
            ? []
            : [Convert.ChangeType(argument, found.GetParameters()[0].ParameterType, System.Globalization.CultureInfo.InvariantCulture)];
        return () => found.Invoke(owner, BindingFlags.DoNotWrapExceptions, null, arguments, null);
    }
}
