/*
 * Turns marked methods of live objects into command pages, by reflection. Update compares the
 * objects found now with those it knew, keeps, makes or destroys pages accordingly, and then lists
 * anew the commands that have a valid hot key. CheckForHotkey runs over that list, so an object
 * that appears later takes part only after the next Update.
 */
using System.Reflection;
using Game.Debug;
using Game.Variables.Commands;

namespace Game.DebugTools.Menu;

/// <summary>A method marked with <see cref="DebuggableActionAttribute"/>, as a command. Its name is its caption.</summary>
public sealed class DebuggableActionCommand : Command
{
    public Action Action { private get; set; }
    public HotKeyData HotKey { get; set; }

    public override void Execute() => Action();
}

/// <summary>One page for each object that offers debug actions, and their hot keys.</summary>
public sealed class DebuggablePages
{
    /// <summary>
    /// Each level is asked only for its own methods, since asking the derived type alone would
    /// leave out private methods of its bases.
    /// </summary>
    private const BindingFlags Declared = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private Dictionary<object, CommandNode> pages = [];
    private List<DebuggableActionCommand> hotKeys = [];

    public IEnumerable<CommandNode> Nodes => pages.Values;
    public IEnumerable<Command> Commands => Nodes.SelectMany(static page => page.Commands);

    /// <summary>Follows the objects that are there now. The page of one that has gone is destroyed.</summary>
    public void Update(CommandNode root)
    {
        Dictionary<object, CommandNode> former = pages;
        // Known pages are taken out of former as they are reused, so what is left belongs to
        // objects that have gone. With A and B before and B and C now, B keeps its page, C gets a
        // new one and A's is destroyed below.
        pages = FindDebuggables().ToDictionary(static found => found, found => former.Remove(found, out CommandNode known) ? known : CreatePage(found, root));
        foreach (CommandNode gone in former.Values)
        {
            foreach (Command command in gone.Commands) EngineObject.DestroyNow(command);
            EngineObject.DestroyNow(gone);
        }
        // A new list, not the old one cleared: an action run by CheckForHotkey may lead back here,
        // and its loop would fail if the list it walks were changed.
        hotKeys = [];
        foreach (DebuggableActionCommand action in Commands.Cast<DebuggableActionCommand>()) AddHotKey(action);
    }

    public void CheckForHotkey()
    {
        foreach (DebuggableActionCommand action in hotKeys)
            if (action.HotKey.IsTriggered) action.Execute();
    }

    private void AddHotKey(DebuggableActionCommand action)
    {
        if (!action.HotKey.IsValidShortcut) return;
        // Equal means the key and all three modifiers. A rival only brings a warning; both actions
        // stay and both run.
        DebuggableActionCommand rival = hotKeys.Find(other => other.HotKey == action.HotKey);
        if (rival != null) Log.Warning($"Debuggable Action {action.Name} has the same Hotkey as {rival.Name}");
        hotKeys.Add(action);
    }

    /// <summary>One that stands in the scene and has registered counts once, or its hot keys would act twice.</summary>
    private static IEnumerable<object> FindDebuggables() => Loaded.All<Behaviour>()
        .Where(static behaviour => behaviour.SceneObject.IsActiveInHierarchy && behaviour.GetType().IsDefined(typeof(DebuggableClassAttribute)))
        .Union(DebugMenu.DebuggableObjects);

    private static CommandNode CreatePage(object debuggable, CommandNode root)
    {
        Type[] levels = [.. LevelsOf(debuggable.GetType())];
        string category = levels.Select(static level => level.GetCustomAttribute<DebuggableClassAttribute>(inherit: false)?.CategoryName)
            .FirstOrDefault(static name => !string.IsNullOrEmpty(name), "General");
        CommandNode page = DataAsset.Create<CommandNode>(category);
        page.SetDescription(category);
        page.SetParent(root);
        foreach (MethodInfo method in levels.SelectMany(static level => level.GetMethods(Declared).OrderBy(static method => method.MetadataToken)))
        {
            if (method.GetCustomAttribute<DebuggableActionAttribute>(inherit: false) is not { } declared) continue;
            var command = DataAsset.Create<DebuggableActionCommand>(string.IsNullOrEmpty(declared.Caption) ? method.Name : declared.Caption);
            // With no arguments passed, this suits only methods without parameters. Exceptions
            // arrive as thrown, not wrapped in a TargetInvocationException.
            command.Action = () => method.Invoke(debuggable, BindingFlags.DoNotWrapExceptions, null, null, null);
            command.HotKey = HotKeyData.Parse(declared.Hotkey);
            page.AddCommand(command);
        }
        return page;
    }

    private static IEnumerable<Type> LevelsOf(Type type)
    {
        for (; type != null; type = type.BaseType) yield return type;
    }
}
