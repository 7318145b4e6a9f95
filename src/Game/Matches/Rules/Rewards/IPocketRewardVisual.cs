using System.Numerics;

namespace Game.Matches.Rules.Rewards;

/// <summary>Moves a reward that lies on a pocket, and removes it at the end.</summary>
public interface IPocketRewardVisual
{
    /// <summary>A ball dropped into the pocket, but the shot is not over.</summary>
    void PlayCollectSuccessAnimation();
    void PlayRewardAnimation(Vector3 endPosition);
    void PlayFailToCollectAnimation();
}
