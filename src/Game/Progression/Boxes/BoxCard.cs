using Engine.Drawing;

namespace Game.Progression.Boxes;

/// <summary>One thing in a box, as it is shown: a cue, or a picture.</summary>
public sealed record BoxCard(string Title)
{
    /// <summary>The cue's product in the catalogue; empty on every other card.</summary>
    public string CueIdentifier { get; init; } = "";
    public Sprite Sprite { get; init; }

    /// <summary>Stands large below the picture, such as the number of coins.</summary>
    public string SubTitle { get; init; } = "";

    /// <summary>Stands on a plate at the picture's foot, such as how long something lasts.</summary>
    public string IconText { get; init; } = "";

    /// <summary>Stands at the card's corner if there is more than one.</summary>
    public int Count { get; init; }

    public override string ToString() => $"{Title} - {SubTitle} Count:{Count} -> {Sprite?.Name}";
}
