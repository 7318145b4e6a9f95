using Engine.Drawing;
using Game.Variables;

namespace Game.Levels;

/// <summary>A part of the world that has its own map.</summary>
public sealed class TourLayout : DataAsset
{
    [Field(Least = 1)] private CityLayout[] cities = [];
    [Field] private string tourLabel = "";
    [Field] private string nameToLocalize = "";
    [Field] private Sprite vehicle;

    public IReadOnlyList<CityLayout> Cities => cities;
    public string NameToLocalize => nameToLocalize;
    /// <summary>Under which the content of its map is found.</summary>
    public string TourLabel => tourLabel;

    /// <summary>What the buttons show that lead to it.</summary>
    public Sprite Vehicle => vehicle;

    public CityLayout FindCity(LevelSettings level) => Array.Find(cities, city => city.HasLevel(level));
}

public sealed class TourLayoutVariable : Variable<TourLayout>;
