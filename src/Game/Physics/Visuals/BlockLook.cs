using Engine.Drawing;

namespace Game.Physics.Visuals;

/// <summary>What the block on whose object it stands looks like. The table's drawing shows it within the block's outline.</summary>
public sealed class BlockLook : Behaviour
{
    [Field] private Sprite picture;
    [Field] private string rim = "#FFF4DF";

    /// <summary>A drawing as wide as the block, repeated along its length.</summary>
    public Sprite Picture => picture;
    /// <summary>The colour of its lit edge.</summary>
    public string Rim => rim;
}
