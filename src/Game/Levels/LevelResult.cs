using Game.Players;

namespace Game.Levels;

/// <summary>What came of the last match, for the screens that follow it.</summary>
public sealed class LevelResult : DataAsset
{
    [Field] private PlayerData playerData;

    /// <summary>Whether the match was won.</summary>
    public bool AdvanceToNextLevel { get; set; }
    public int Stars { get; set; }
    /// <summary>Stars that the player did not have before.</summary>
    public int StarsDelta { get; set; }
    public bool LevelUnlocked { get; set; }
    /// <summary>Whether no earlier win of this level scored as much.</summary>
    public bool IsHighscore { get; set; }

    /// <summary>It belongs to the save that it was booked in, and is nothing to another.</summary>
    protected override void OnAssetEnabled() =>
        playerData.OnLoad += () => (AdvanceToNextLevel, Stars, StarsDelta, LevelUnlocked, IsHighscore) = (false, 0, 0, false, false);
}
