using Game.Variables;

namespace Game.States;

/// <summary>The open states are such a list, the lowest first.</summary>
public sealed class StateIdentifierListVariable : ListVariable<StateIdentifier>;
