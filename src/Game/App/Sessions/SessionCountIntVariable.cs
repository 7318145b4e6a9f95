using Game.Variables;

namespace Game.App.Sessions;

/// <summary>How often the player has come to the game.</summary>
public sealed class SessionCountIntVariable : IntVariable;
