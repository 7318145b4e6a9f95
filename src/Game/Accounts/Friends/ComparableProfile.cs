/*
 * Brings the player and a Facebook friend into one form, so that a comparison can read either side
 * without knowing its source. The Generate overloads and GenerateRandom gather a name, a progress
 * and a picture task; the cue and the metrics are then looked up in the progress at each read.
 */
using Engine.Drawing;
using Game.Cues;
using Game.Players;

namespace Game.Accounts.Friends;

/// <summary>What two players are compared by, in the order in which it is shown.</summary>
public enum Metric { TotalStars, TotalCrowns, PotAccuracy, BallsPotted, CushionShots, ComboShots, MultiShots }

/// <summary>One side of a comparison.</summary>
public sealed class ComparableProfile(string displayName, PublicProgress progress, Task<Texture> picture)
{
    public string DisplayName => displayName;
    /// <summary>
    /// The same task at each read. It is already complete for the player and for a random profile,
    /// but a friend's may still be loading or fail.
    /// </summary>
    public Task<Texture> PictureLoadAsync => picture;

    /// <summary>The first of the collection for a cue that this game does not know.</summary>
    public CueData CueData
    {
        get
        {
            // The returned bool is dropped on purpose of the fallback: the cue handed out is used
            // whether or not the identifier was found.
            CuesService.Instance.TryGetCueDataByIdentifier(progress.CueIdentifier, out CueData cue);
            return cue;
        }
    }

    private static Texture Fallback => FacebookFriendsService.Instance.GetFallbackProfilePictureTexture();

    /// <summary>
    /// The last arm takes MultiShots and any value not named above, so a new Metric needs its own
    /// arm or it will show the multi-shot count.
    /// </summary>
    public float this[Metric metric] => metric switch
    {
        Metric.TotalStars => progress.TotalStars,
        Metric.TotalCrowns => progress.TotalCrowns,
        Metric.PotAccuracy => progress.TotalAccuracy,
        Metric.BallsPotted => progress.BallsPotted,
        Metric.CushionShots => progress.CushionShots,
        Metric.ComboShots => progress.ComboShots,
        _ => progress.MultiShots,
    };

    /// <summary>
    /// Takes the picture as it is now; a later change of the player's picture does not reach this
    /// profile.
    /// </summary>
    public static ComparableProfile Generate(PlayerData player) => new(
        player.PlayerName.Value, player.GetPublicProgress(), Task.FromResult(player.ProfilePicture.Value != null ? player.ProfilePicture.Value : Fallback));

    public static ComparableProfile Generate(FacebookFriend friend) => new(friend.Name, friend.PublicProgression, friend.GetProfilePictureAsync());

    public static ComparableProfile GenerateRandom()
    {
        string cue = CuesService.Instance.GetRandomCueData().Name;
        // The progress is filled by position with several neighbouring ints, so two swapped
        // arguments would still compile.
        return new("Random Name", new(0, RandomNumbers.Range(1f, 100f), Any(), Any(), Any(), Any(), 0, cue, Any(), Any()), Task.FromResult(Fallback));

        static int Any() => RandomNumbers.Range(1, 100);
    }
}
