using Game.Variables;

namespace Game.Players.Sessions;

/// <summary>How often the player has come to the game.</summary>
public sealed class SessionCountIntVariable : IntVariable;
