/*
 * Hands two profiles to the two sides of the popup, each side getting the other's profile as well,
 * because it needs both to tell which figures are ahead. The right side starts later by its own
 * delay, so its figures trail the left's.
 */
using Game.Players;
using Game.UI.Popups;

namespace Game.Accounts.Friends;

/// <summary>The player's figures beside a friend's.</summary>
public sealed class PlayerComparisonPopup : Popup
{
    [Field] private PlayerData playerData;
    [Field] private PublicPlayerProgressGUI leftPlayer;
    [Field] private PublicPlayerProgressGUI rightPlayer;
    [Field] private float rightPlayerStartDelay = 0.2f;

    public void CompareToFriend(FacebookFriend friend) => ComparePlayers(ComparableProfile.Generate(playerData), ComparableProfile.Generate(friend));

    public void CompareToRandom() => ComparePlayers(ComparableProfile.GenerateRandom(), ComparableProfile.GenerateRandom());

    public void ComparePlayers(ComparableProfile left, ComparableProfile right)
    {
        leftPlayer.Show(left, right, 0);
        rightPlayer.Show(right, left, rightPlayerStartDelay);
    }

    public void SkipAnimations()
    {
        leftPlayer.SkipAnimations();
        rightPlayer.SkipAnimations();
    }
}
