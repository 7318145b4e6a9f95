namespace Game.Accounts.Facebook;

/// <summary>What the game asks the social network about a person. Each answers false, and never calls back, if the network has not started.</summary>
public sealed class FacebookGraphAPIModule : DataAsset
{
    public bool GetProfilePicture(string facebookId, int size, Action<SocialResult> callback) =>
        Request(facebookId, $"/picture?type=square&height={size}&width={size}", callback);

    public bool GetProfileName(string facebookId, Action<SocialResult> callback) => Request(facebookId, "?fields=name", callback);

    public bool GetFBTokenForBusiness(string facebookId, Action<SocialResult> callback) => Request(facebookId, "?fields=token_for_business", callback);

    private static bool Request(string facebookId, string rest, Action<SocialResult> callback)
    {
        if (!SocialSdk.Implementation.IsInitialized || string.IsNullOrEmpty(facebookId)) return false;
        // Friends' ids come from a server and the query goes out with the player's token: an id must stay one step of its path.
        SocialSdk.Implementation.GraphGet(Uri.EscapeDataString(facebookId).Replace(".", "%2E") + rest, callback);
        return true;
    }
}
