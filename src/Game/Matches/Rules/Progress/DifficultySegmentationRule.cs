namespace Game.Matches.Rules.Progress;

public sealed class DifficultySegmentationRule : RuleBase, IDifficultySegmentationRule
{
    public void OnMatchStart() => Shared.DifficultySegmentationShots.Value = 0;
}
