/*
 * Stores the current user and announces each change through UserService, once before the swap,
 * while User still gives the old one, and once after it.
 */
using Game.Core;

namespace Game.Users;

/// <summary>Holds the user until one with another id comes.</summary>
public class DefaultUserService : DataAsset, IUserService, IServiceImplementation
{
    private IUser user;

    public virtual IUser User
    {
        get => user;
        set
        {
            IUser previous = user;
            // A new object with the same id is dropped, even if its other data differ. Null counts
            // as a null id.
            if (previous?.UserId == value?.UserId) return;
            UserService.SignalUserWillUpdate(previous, value);
            user = value;
            UserService.SignalUserUpdated(previous, value);
        }
    }

    public virtual void SetSelfAsImplementation() => UserService.Implementation = this;

    public virtual void OnSetAsImplementation(object previousImplementation) { }

    public virtual void OnRemovedAsImplementation() { }
}
