using Engine.Interface;
using Game.Users;
using Game.Variables;

namespace Game.Menus.Settings;

/// <summary>Shows what the player can name when asking for help.</summary>
public sealed class UserIDLabel : Behaviour
{
    [Field] private StringVariable tallyonUserId;

    protected override void Begin()
    {
        string name = UserService.User?.UserDisplayName;
        GetComponent<Label>().Text = string.IsNullOrEmpty(name) ? tallyonUserId.Value : $"{name}\n{tallyonUserId.Value}";
    }
}
