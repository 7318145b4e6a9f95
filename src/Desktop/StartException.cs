namespace Desktop;

/// <summary>Why the program cannot start, in words for the player.</summary>
public sealed class StartException(string message) : Exception(message)
{
    /// <summary>Whether the player sees it already: a dialog has said it, or the game that runs comes to the front.</summary>
    public bool IsSeen { get; init; }
}
