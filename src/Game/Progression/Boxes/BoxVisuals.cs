using Engine.Drawing;

namespace Game.Progression.Boxes;

/// <summary>What each kind of box looks like.</summary>
public sealed class BoxVisuals : DataAsset
{
    [Field] private BoxVisual[] visuals = [];
    [Field] private BoxVisual unknownBox;

    /// <summary>A name without a look is told in the log, and gets a plain box.</summary>
    public BoxVisual GetVisualForBoxByName(string name)
    {
        BoxVisual found = Array.Find(visuals, visual => string.Equals(visual.Name, name, StringComparison.InvariantCultureIgnoreCase));
        if (found == null) Log.Error($"No box visuals with name '{name}'.");
        return found ?? unknownBox;
    }
}

[Fields]
public sealed class BoxVisual
{
    [Field] private string name = "";
    [Field] private Sprite sprite, openSprite;

    public string Name => name;
    public Sprite Sprite => sprite;
    public Sprite OpenSprite => openSprite;
}
