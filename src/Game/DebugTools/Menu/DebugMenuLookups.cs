/*
 * Extends DebugMenu with static lookups, so that code can run a command or reach a variable, event
 * or asset knowing only its name. The typed getters go through FindVariable, which, like GetEvent
 * and GetAsset, goes through Find; that one asks for a loaded menu and then searches one of its
 * arrays. No state is kept here, so each call searches again. Where names repeat, the last match
 * wins.
 */
using Game.Debug;
using Game.Variables;
using Game.Variables.Commands;

namespace Game.DebugTools.Menu;

/// <summary>Finds by name what the debug menu holds. Every failure is logged, and answers false or nothing.</summary>
public static class DebugMenuLookups
{
    extension(DebugMenu)
    {
        public static DebugMenuPanel Instance => Loaded.All<DebugMenuPanel>().FirstOrDefault(static menu => !menu.SceneObject.IsTemplate);

        public static bool CheckIfDebugMenuIsAvailable() => DebugMenu.Instance != null || Fail<bool>("Debug Menu not found!");

        public static bool ExecuteCommandByName(string name)
        {
            if (!DebugMenu.CheckIfDebugMenuIsAvailable()) return false;
            // FindCommands lists authored commands before the objects' actions, and the search
            // below runs from the end. With an authored "Win" and an action "Win", the action
            // runs.
            Command[] commands = [.. DebugMenu.Instance.FindCommands()];
            if (commands.Length == 0) return Fail<bool>("No commands found!");
            if (Array.FindLast(commands, command => command.Name == name) is not { } found) return Fail<bool>($"Command not found: {name}");
            found.Execute();
            return true;
        }

        public static bool HasVariable(string name) => FindVariable<BaseVariable>(name) != null;
        public static Variable<T> GetVariable<T>(string name) => FindVariable<Variable<T>>(name);
        // A missing variable and one that holds the default look alike: for int both give 0.
        // HasVariable tells them apart, but logs an error when it finds none.
        public static T GetVariableValue<T>(string name) => DebugMenu.GetVariable<T>(name) is { } variable ? variable.Value : default;
        public static void SetVariableValue<T>(string name, T value) => DebugMenu.GetVariable<T>(name)?.Value = value;
        public static ListVariable<T> GetListVariable<T>(string name) => FindVariable<ListVariable<T>>(name);
        public static List<T> GetListVariableValue<T>(string name) => DebugMenu.GetListVariable<T>(name)?.Value;
        public static ArrayVariable<T> GetArrayVariable<T>(string name) => FindVariable<ArrayVariable<T>>(name);
        public static T[] GetArrayVariableValues<T>(string name) => DebugMenu.GetArrayVariable<T>(name)?.Values;
        public static EncryptedIntVariable GetEncryptedIntVariable(string name) => FindVariable<EncryptedIntVariable>(name);
        public static ScriptableEvent GetEvent(string name) => Find(static menu => menu.Events, name, $"Could not find event with name: {name}");
        public static DataAsset GetAsset(string name) => Find(static menu => menu.Assets, name, $"Could not find asset with name: {name}");
    }

    /// <summary>
    /// Find has already logged a missing name, so only a variable of another type is logged here.
    /// Either way the caller gets null.
    /// </summary>
    private static T FindVariable<T>(string name) where T : BaseVariable =>
        Find(static menu => menu.Variables, name, $"Could not find variable with name: {name}.") is { } variable
            ? variable as T ?? Fail<T>($"Variable with name: {name} cannot be converted to {typeof(T).Name}.")
            : null;

    private static T Find<T>(Func<DebugMenuPanel, T[]> among, string name, string missing) where T : DataAsset =>
        DebugMenu.CheckIfDebugMenuIsAvailable() ? Array.FindLast(among(DebugMenu.Instance), asset => asset.Name == name) ?? Fail<T>(missing) : null;

    private static T Fail<T>(string message)
    {
        Log.Error(message);
        return default;
    }
}
