using Game.Variables;

namespace Game.Accounts.Sessions;

/// <summary>The last login with the social network. Its stored form goes by the fields' names.</summary>
[Fields]
public sealed class CachedSession(bool hasFBAccountLinked, string userId, string loginType, string pictureId, string displayName)
{
    [Field] public bool HasFBAccountLinked = hasFBAccountLinked;
    [Field] public string UserId = userId;
    [Field] public string LoginType = loginType;
    [Field] public string PictureId = pictureId;
    [Field] public string DisplayName = displayName;

    public CachedSession() : this(false, "", "", "", "") { }
}

public sealed class CachedSessionVariable : Variable<CachedSession>;

public sealed class FacebookIsLoggedInVariable : BoolVariable;
