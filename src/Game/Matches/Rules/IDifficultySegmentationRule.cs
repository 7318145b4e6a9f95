namespace Game.Matches.Rules;

/// <summary>Makes a match easier for those who failed often.</summary>
public interface IDifficultySegmentationRule
{
    /// <summary>A match starts, and the fails counter has counted it.</summary>
    void OnMatchStart();
}
