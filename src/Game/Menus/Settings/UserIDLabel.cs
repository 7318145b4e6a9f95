using Engine.Interface;
using Game.Users;
using Game.Variables;

namespace Game.Menus.Settings;

/// <summary>Shows what the player can name when asking for help.</summary>
public sealed class UserIDLabel : Behaviour
{
    [Field] private StringVariable tallyonUserId;
    /// <summary>Known as soon as the player has connected; the backend's name for them comes only with the next start.</summary>
    [Field] private StringVariable profileName;

    protected override void Begin() => profileName.Follow(this, Show);

    private void Show(string name)
    {
        if (string.IsNullOrEmpty(name)) name = UserService.User?.UserDisplayName;
        GetComponent<Label>().Text = string.IsNullOrEmpty(name) ? tallyonUserId.Value : $"{name}\n{tallyonUserId.Value}";
    }
}
