using Game.Users;

namespace Game.Accounts.Backend;

/// <summary>A user as the backend knows them. No record: its text form would print the token.</summary>
public sealed class VaultraUser(string userId, string userDisplayName, string realm, string gdprToken) : IUser
{
    public string UserId { get; } = userId;
    public string UserDisplayName { get; } = PersonName.Cut(userDisplayName);
    public string GdprToken { get; } = gdprToken;
    internal string Realm { get; } = realm;
}
