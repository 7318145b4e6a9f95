namespace Game.Physics;

/// <summary>One state a ball can be in: in play, in a pocket, pocketed or waiting to be spawned.</summary>
public sealed class BallState : DataAsset
{
    [Field] private float localZ;
    [Field] private bool onTable;

    /// <summary>The depth at which a ball in this state is drawn.</summary>
    public float LocalZ => localZ;
    /// <summary>Whether a ball in this state is shown and simulated.</summary>
    public bool OnTable => onTable;

    public static BallState Create(string name, bool onTable, float localZ = 0)
    {
        BallState state = Create<BallState>(name);
        (state.onTable, state.localZ) = (onTable, localZ);
        return state;
    }
}
