namespace Game.Users;

public interface IUser
{
    string UserId { get; }
    string UserDisplayName { get; }
    /// <summary>What the consent service knows the user by.</summary>
    string GdprToken { get; }
}

public interface IUserService
{
    IUser User { get; set; }
}
