using Engine.Drawing;
using Game.Cues;

namespace Game.Progression.Boxes;

/// <summary>One thing in a box, as it is shown: a cue, or a picture.</summary>
public sealed record BoxCard(string Title)
{
    public CueData Cue { get; init; }
    public Sprite Sprite { get; init; }

    /// <summary>Stands large below the picture, such as the number of coins.</summary>
    public string SubTitle { get; init; } = "";

    /// <summary>Stands on a plate at the picture's foot, such as how long something lasts.</summary>
    public string IconText { get; init; } = "";
}
