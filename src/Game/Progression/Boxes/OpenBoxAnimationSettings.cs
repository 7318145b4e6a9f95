namespace Game.Progression.Boxes;

/// <summary>A box as it is shown to the player, and what its owner does on the way.</summary>
public sealed record OpenBoxAnimationSettings(BoxVisual Visual, BoxCard[] Cards, string RibbonTitle, string RibbonSubTitle)
{
    /// <summary>Called at the tap that opens the box.</summary>
    public Action OnUserStartCollect { get; init; }

    /// <summary>Called at the tap that takes what was in it.</summary>
    public Action OnUserFinishCollect { get; init; }

    public override string ToString() =>
        $"Show Ribbon True\nRibbon Tittle {RibbonTitle}\nRibbon Subtittle {RibbonSubTitle}\n"
        + $"Box Sprite {Visual.Sprite?.Name}\nCards {string.Join<BoxCard>(',', Cards)}";
}
