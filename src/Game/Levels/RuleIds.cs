namespace Game.Levels;

public enum TurnDurationRuleId { Unlimited = 0, Fixed = 1 }

/// <summary>When the balls come that a level holds back.</summary>
public enum BallSpawnRuleId { Off = 0, OnXRemaining = 1, AfterXTarget = 2, OnTurnX = 3 }

/// <summary>Off: every ball counts.</summary>
public enum TargetBallsRuleId { Off = 0, On = 1 }

public enum BallSequenceRuleId { Off = 0, On = 1 }

/// <summary>Whether only one pocket counts, and for how long.</summary>
public enum PocketRuleId { Off = 0, NewPerTurn = 1, NewPerPot = 2 }

/// <summary>Which balls come back after they were potted.</summary>
public enum RespotRuleId { Off = 0, AllButTargetsInTargetPockets = 1, NonTargetBalls = 2, TargetBallsInNonTargetPocket = 3 }

public enum HudRuleId { Generic = 0, Target = 1, Sequence = 2 }

public enum PocketRewardsRuleId { On = 0, Off = 1 }

/// <summary>For families that have no choice yet.</summary>
public enum SingleRuleId { Default = 0 }
