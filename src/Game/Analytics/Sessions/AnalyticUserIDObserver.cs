/*
 * Compares the analytics user id with a remembered one around each account update. If they differ,
 * the running stretch is reported before the update and a new session starts after it.
 */
using Game.Core.Bootstrap;
using Game.Users;
using Game.Variables;

namespace Game.Analytics.Sessions;

/// <summary>Ends the analytics session and begins another when a change of account brings another analytics user with it.</summary>
public sealed class AnalyticUserIDObserver : PreloadedAsset
{
    [Field] private VariableBasedTallyonBusinessLayer tallyonBusinessLayer;
    [Field] private StringVariable tallyonUserId;

    private string originalTallyonUserId;

    private bool TallyonUserIdChanged => originalTallyonUserId != tallyonUserId.Value && tallyonUserId.Value != "";

    public override void Initialize()
    {
        UserService.UserWillUpdate += OnUserWillUpdate;
        UserService.UserUpdated += OnUserUpdated;
        tallyonUserId.OnValueChanged += RememberFirstId;
    }

    private void RememberFirstId(string id)
    {
        if (string.IsNullOrEmpty(id)) return;
        // Listening on would make every later id equal the remembered one at once, so no account
        // change could restart the session.
        tallyonUserId.OnValueChanged -= RememberFirstId;
        originalTallyonUserId = id;
    }

    private void OnUserWillUpdate(IUser from, IUser to)
    {
        if (TallyonUserIdChanged && UserService.User?.UserId != null) tallyonBusinessLayer.BeforeUserIdChange();
    }

    private void OnUserUpdated(IUser from, IUser to)
    {
        if (!TallyonUserIdChanged) return;
        if (to?.UserId != null) tallyonBusinessLayer.AfterUserIdChange();
        // Taken over even if no session began: after "a" to "b" without an account, a later update
        // still at "b" does nothing.
        originalTallyonUserId = tallyonUserId.Value;
    }
}
