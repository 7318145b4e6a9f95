using Game.Variables;

namespace Game.Progression.Crowns;

/// <summary>The levels whose crown the player has earned, by number.</summary>
public class EarnedCrownsData : IntListVariable;
