namespace Game.Matches.Rules.Spawns;

public sealed class NoBallSpawnRule : BallSpawnRule;
