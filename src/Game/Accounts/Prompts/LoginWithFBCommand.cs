using Game.Accounts.Sessions;
using Game.Variables.Commands;

namespace Game.Accounts.Prompts;

/// <summary>Starts the login with the social network.</summary>
public sealed class LoginWithFBCommand : Command
{
    [Field] private SessionManager sessionManager;

    public override void Execute() => sessionManager.LoginWithReadPermissions();
}
