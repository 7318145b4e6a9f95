using System.Reflection;
using Engine.Objects;

namespace Engine.Running;

/// <summary>The running program as the game sees it.</summary>
public static class Application
{
    private sealed class State
    {
        public Action<bool> Focused, Paused;
        public Action Quitting, Closed;
        public bool IsPlaying, IsQuitAsked, IsQuitting;
    }

    private static readonly PerRun<State> state = new(static () => new State());

    /// <summary>The window gained or lost the keyboard.</summary>
    public static event Action<bool> Focused
    {
        add => state.Value.Focused += value;
        remove => state.Value.Focused -= value;
    }

    /// <summary>The window was minimised or restored. Closing pauses first.</summary>
    public static event Action<bool> Paused
    {
        add => state.Value.Paused += value;
        remove => state.Value.Paused -= value;
    }

    /// <summary>The run ends; everything still stands.</summary>
    public static event Action Quitting
    {
        add => state.Value.Quitting += value;
        remove => state.Value.Quitting -= value;
    }

    /// <summary>Everything has been torn down: the moment for the last write to disk.</summary>
    public static event Action Closed
    {
        add => state.Value.Closed += value;
        remove => state.Value.Closed -= value;
    }

    public static bool IsPlaying
    {
        get => state.Value.IsPlaying;
        internal set => state.Value.IsPlaying = value;
    }

    /// <summary>Whether the run is ending: what is destroyed now need not be mourned.</summary>
    public static bool IsQuitting => state.Value.IsQuitting;

    internal static bool IsQuitAsked => state.Value.IsQuitAsked;

    public static string Version { get; } = (Assembly.GetEntryAssembly() ?? typeof(Application).Assembly).GetName().Version?.ToString(3) ?? "0.0.0";
    public static string DataFolder => Run.Host.DataFolder;
    public static string CacheFolder => Run.Host.CacheFolder;
    public static string ContentFolder => Run.Host.ContentFolder;
    public static string StandInFolder => Run.Host.StandInFolder;
    public static bool HasDebugTools => Run.Host.HasDebugTools;
    public static string Locale => Run.Host.Locale;

    /// <inheritdoc cref="Hosting.Host.Setting"/>
    public static string Setting(string group, string name) => Run.Host.Setting(group, name);

    public static string Clipboard
    {
        get => Run.Host.Clipboard;
        set => Run.Host.Clipboard = value;
    }

    /// <summary>Frames a second at most; a slower display has fewer.</summary>
    public static double FrameRate
    {
        get => Run.Host.FrameRate;
        set => Run.Host.FrameRate = value;
    }

    public static bool KeepAwake
    {
        get => Run.Host.KeepAwake;
        set => Run.Host.KeepAwake = value;
    }

    /// <summary>Hands an address to the system. One that is empty or of a kind that <see cref="Addresses"/> does not allow is only logged.</summary>
    public static void OpenAddress(string address) => Addresses.Open(address);

    /// <summary>Asks the host to end the run after this frame.</summary>
    public static void Quit() => state.Value.IsQuitAsked = true;

    internal static void RaiseFocused(bool focused)
    {
        Guard.CallEach(state.Value.Focused, focused);
        foreach (Behaviour behaviour in Loaded.All<Behaviour>())
            if (behaviour.IsOn) Guard.CallEach(behaviour.CallFocused, focused);
    }

    internal static void RaisePaused(bool paused)
    {
        Guard.CallEach(state.Value.Paused, paused);
        foreach (Behaviour behaviour in Loaded.All<Behaviour>())
            if (behaviour.IsOn) Guard.CallEach(behaviour.CallPaused, paused);
    }

    internal static void RaiseQuitting()
    {
        state.Value.IsQuitting = true;
        Guard.CallEach(state.Value.Quitting);
        foreach (Behaviour behaviour in Loaded.All<Behaviour>())
            if (behaviour.IsOn) Guard.Call(behaviour.CallQuitting);
    }

    internal static void RaiseClosed() => Guard.CallEach(state.Value.Closed);
}
