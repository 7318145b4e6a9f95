namespace Desktop;

/// <summary>Why the program cannot start, in words for the player.</summary>
public sealed class StartException(string message) : Exception(message);
