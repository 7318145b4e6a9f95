using Game.Variables;

namespace Game.Levels;

/// <summary>The levels that the player has tried.</summary>
public sealed class LevelAttemptsListVariable : ListVariable<LevelAttemptData>
{
    /// <summary>Counts one more attempt.</summary>
    public void Add(int levelNumber)
    {
        LevelAttemptData data = GetLevelAttemptData(levelNumber);
        if (data == null) Value.Add(data = new LevelAttemptData(levelNumber));
        data.Attempts++;
    }

    /// <summary>What is known of a level, or nothing if it was never tried.</summary>
    public LevelAttemptData GetLevelAttemptData(int levelNumber) => Value.Find(data => data.LevelNumber == levelNumber);

    public bool HasAttempted(int levelNumber) => GetLevelAttemptData(levelNumber) != null;

    public void Remove(int levelNumber) => Value.RemoveAll(data => data.LevelNumber == levelNumber);
}

[Fields]
public sealed class LevelAttemptData
{
    public LevelAttemptData() { }

    public LevelAttemptData(int levelNumber) => LevelNumber = levelNumber;

    [Field] public int LevelNumber { get; private set; }
    [Field] public int Attempts { get; set; }
    [Field] public bool CrownActive { get; set; }
}
