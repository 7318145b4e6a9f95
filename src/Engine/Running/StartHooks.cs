using System.Reflection;

namespace Engine.Running;

/// <summary>
/// Marks a static method without arguments that a program may call on another thread as it starts. It uses a library for the
/// first time, so that no frame has to, and touches nothing of the run.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class WarmUpAttribute : Attribute;

/// <summary>Marks a static method without arguments that runs once, after all assets stand and before the first scene loads.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class BeforeFirstSceneAttribute : Attribute;

/// <summary>Marks a static method without arguments that runs once, after the first scene has loaded.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class AfterFirstSceneAttribute : Attribute;

/// <summary>Marks a class that has start-up hooks, so that starting need not search every method of the game.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class StartHooksAttribute : Attribute;

internal sealed class StartHooks(IEnumerable<Assembly> assemblies)
{
    private readonly MethodInfo[] methods =
    [
        .. assemblies.SelectMany(static assembly => assembly.GetTypes())
            .Where(static type => type.IsDefined(typeof(StartHooksAttribute), false))
            .SelectMany(static type => type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic)),
    ];

    public void Call<T>() where T : Attribute
    {
        foreach (MethodInfo method in methods)
            if (method.IsDefined(typeof(T), false)) Guard.Call(method.CreateDelegate<Action>());
    }
}
