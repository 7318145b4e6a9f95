namespace Game.Matches.TargetPockets;

public enum PocketSelection
{
    /// <summary>The first pocket that the resolvers agree on.</summary>
    First = 0,
    Random = 1
}
