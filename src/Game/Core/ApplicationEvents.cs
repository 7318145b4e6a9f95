namespace Game.Core;

/// <summary>What happens to the program as a whole.</summary>
public static class ApplicationEvents
{
    /// <summary>The window gained or lost the keyboard.</summary>
    public static event Action<bool> Focused
    {
        add => Application.Focused += value;
        remove => Application.Focused -= value;
    }

    /// <summary>The game went to the background, or came back.</summary>
    public static event Action<bool> Paused
    {
        add => Application.Paused += value;
        remove => Application.Paused -= value;
    }

    public static event Action Quitting
    {
        add => Application.Quitting += value;
        remove => Application.Quitting -= value;
    }

    public static bool IsQuitting => Application.IsQuitting;
}
