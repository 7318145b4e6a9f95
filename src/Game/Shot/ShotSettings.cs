namespace Game.Shot;

// The player's choices. Saved games hold their numbers.

/// <summary>How far the cue turns with the finger.</summary>
public enum CueSensitivity { Slow = 0, Normal = 1, Fast = 2 }

public enum PowerBarLocation { Left = 0, Right = 1 }

public enum PowerBarOrientation { Horizontal = 0, Vertical = 1 }
