using Engine.Drawing;

namespace Game.Levels;

/// <summary>A stop on a tour, with its levels in their order.</summary>
public sealed class CityLayout : DataAsset
{
    [Field] private Sprite polaroidPicture;
    [Field] private string nameToLocalize = "";
    /// <summary>Written as the names of their files in content/levels.</summary>
    [Field(Least = 1)] private LevelSettings[] levels = [];

    static CityLayout() => LevelFile.LetContentNameLevels();

    public Sprite PolaroidPicture => polaroidPicture;
    public string NameToLocalize => nameToLocalize;
    public IReadOnlyList<LevelSettings> Levels => levels;

    public bool HasLevel(LevelSettings level) => Array.IndexOf(levels, level) >= 0;
}
