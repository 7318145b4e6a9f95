using Game.Users;

namespace Game.Tests;

/// <summary>Somebody the account backend knows.</summary>
internal sealed record Visitor(string UserId) : IUser
{
    public string UserDisplayName => UserId;
    public string GdprToken => "";
}
