using System.Collections.Concurrent;

namespace Game.Core;

/// <summary>A class or object on either side of the bridge to the platform's plug-ins. Only texts, numbers, arrays and its like cross it.</summary>
public interface IPluginObject
{
    /// <summary>Throws a <see cref="MissingMethodException"/> for a method that it does not have. A class makes its objects with "new".</summary>
    object Call(string method, params object[] arguments);
}

/// <summary>The platform's plug-ins, by the names of their classes. They may call back on any thread.</summary>
public static class Plugins
{
    private static readonly PerRun<ConcurrentDictionary<string, IPluginObject>> classes = new(static () => []);

    public static void Register(string className, IPluginObject plugin) => classes.Value[className] = plugin;

    /// <summary>The class, or null where the platform lacks it.</summary>
    public static IPluginObject Find(string className) => classes.Value.GetValueOrDefault(className);
}
