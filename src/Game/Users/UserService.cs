using Game.Core;

namespace Game.Users;

/// <summary>Who plays, as the account backend knows them.</summary>
public static class UserService
{
    private sealed class Events
    {
        public Action<IUser, IUser> WillUpdate, Updated;
    }

    private static readonly PerRun<Events> events = new(static () => new Events());

    public static IUserService Implementation
    {
        get => ServiceProvider<IUserService, DefaultUserService>.Implementation;
        set => ServiceProvider<IUserService, DefaultUserService>.Implementation = value;
    }

    /// <summary>The current user, or null.</summary>
    public static IUser User
    {
        get => Implementation.User;
        set => Implementation.User = value;
    }

    /// <summary>Raised just before another user takes the old one's place; either may be null.</summary>
    public static event Action<IUser, IUser> UserWillUpdate
    {
        add => events.Value.WillUpdate += value;
        remove => events.Value.WillUpdate -= value;
    }

    /// <summary>Raised just after another user took the old one's place; either may be null.</summary>
    public static event Action<IUser, IUser> UserUpdated
    {
        add => events.Value.Updated += value;
        remove => events.Value.Updated -= value;
    }

    public static void SignalUserWillUpdate(IUser from, IUser to) => events.Value.WillUpdate?.Invoke(from, to);

    public static void SignalUserUpdated(IUser from, IUser to) => events.Value.Updated?.Invoke(from, to);
}
