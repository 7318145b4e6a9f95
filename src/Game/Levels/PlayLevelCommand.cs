using Game.App.Loading;
using Game.Matches;
using Game.Variables;
using Game.Variables.Commands;

namespace Game.Levels;

/// <summary>Goes to the table and plays the furthest level that the player has reached.</summary>
public sealed class PlayLevelCommand : Command
{
    [Field] private IntVariable currentLevelNumber;
    [Field] private IntVariable maximumUnlockedLevel;
    [Field] private LoadSceneCommand loadGameplay;

    public override void Execute()
    {
        LevelSettings level = WorldLayoutService.Instance.WorldLayoutData.GetLevel(maximumUnlockedLevel.Value);
        currentLevelNumber.Value = level.LevelNumber;
        MatchVariables.Instance.CurrentLevel.Value = level;
        loadGameplay.Execute();
    }
}
