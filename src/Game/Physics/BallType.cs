namespace Game.Physics;

public enum BallType
{
    Cue = 0,
    Solid = 1,
    Striped = 2,
    Eight = 3,
    /// <summary>A guide ball of the aiming line, which the table never simulates.</summary>
    Virtual = 4
}
