using Game.Variables;

namespace Game.Progression.Boxes;

/// <summary>The levels, counted from 1, whose box the player has collected.</summary>
public sealed class MidCityRewardCollection : IntListVariable
{
    public bool IsRewardAvailableToCollect(int levelNumber) => !Value.Contains(levelNumber);

    public void SetRewardCollected(int levelNumber) => Add(levelNumber);
}
