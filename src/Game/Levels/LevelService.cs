/*
 * Looks up a level's difficulty in the configuration under its number plus one, so level 0 reads
 * entry 1, and falls back to Normal when the settings, the entry or a parsable name is missing.
 */
using Game.Configuration;
using Game.Configuration.Tables;

namespace Game.Levels;

/// <summary>
/// The names are matched against configuration text without its spaces, so "Very Hard" gives
/// VeryHard; renaming a member breaks that match.
/// </summary>
public enum LevelDifficulty { Normal = 0, Hard = 1, VeryHard = 2 }

/// <summary>Tells how hard a level is.</summary>
public static class LevelService
{
    /// <summary>Normal, unless the configuration says otherwise.</summary>
    public static LevelDifficulty GetLevelDifficulty(int levelNumber) =>
        ConfigurationService.Get<LevelDifficultySettings>() is { } settings
        && settings.TryGetValue(levelNumber + 1, out LevelDifficultySetting level)
        && Enum.TryParse(level.LevelDifficulty.Replace(" ", ""), out LevelDifficulty difficulty)
            ? difficulty : LevelDifficulty.Normal;
}
