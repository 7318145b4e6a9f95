/*
 * Keeps a list of named visuals and finds them by name. Both setters go through the same lookup,
 * which logs an unknown name and returns null, so that the change is dropped. Otherwise they alter
 * the entry itself, and whoever already holds it sees the new value.
 */
using Engine.Drawing;

namespace Game.Economy.Consumables;

/// <summary>How a product is shown.</summary>
[Fields]
public sealed class ConsumableVisual
{
    [Field] private string name = "";
    [Field] private string localizationKey = "";
    [Field] private Sprite sprite;

    public string Name => name;
    public string LocalizationKey { get => localizationKey; set => localizationKey = value; }
    public Sprite Sprite { get => sprite; set => sprite = value; }
}

/// <summary>The pictures and names of what can be won.</summary>
public sealed class ConsumableVisuals : DataAsset
{
    [Field] private ConsumableVisual[] visuals = [];

    public IReadOnlyList<ConsumableVisual> GetAllVisuals() => visuals;

    /// <summary>Null if there is none. Capitals don't matter.</summary>
    public ConsumableVisual GetVisualForConsumableByName(string name) =>
        Array.Find(visuals, visual => string.Equals(visual.Name, name, StringComparison.InvariantCultureIgnoreCase));

    public void SetConsumableSpriteByName(string name, Sprite sprite) => Require(name)?.Sprite = sprite;
    public void SetConsumableLocalizationKeyByName(string name, string key) => Require(name)?.LocalizationKey = key;

    private ConsumableVisual Require(string name)
    {
        // Where two names differ only in capitals, the first in the array wins and the later one
        // can't be reached by name.
        ConsumableVisual visual = GetVisualForConsumableByName(name);
        if (visual == null) Log.Error($"No consumable visual with name '{name}'");
        return visual;
    }
}
