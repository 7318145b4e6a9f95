using Engine.Interface;
using Game.Localization;
using Game.Users;
using Game.Variables;

namespace Game.Menus.Settings;

/// <summary>Shows who plays, and below that what they can name when asking for help.</summary>
public sealed class UserIDLabel : Behaviour
{
    [Field] private StringVariable tallyonUserId;
    /// <summary>Known as soon as the player has connected; the backend's name for them comes only with the next start.</summary>
    [Field] private StringVariable profileName;
    /// <summary>What it is authored with stands for a player without a name.</summary>
    [Field] private LocalizedText nameLabel;

    private string namelessKey;

    protected override void Begin()
    {
        namelessKey = nameLabel.LocalizationKey;
        profileName.Follow(this, Show);
        LocalizationKeys.SETTINGS_USERID.Setup(GetComponent<Label>(), () => tallyonUserId.Value);
    }

    private void Show(string name)
    {
        if (string.IsNullOrEmpty(name)) name = UserService.User?.UserDisplayName;
        if (string.IsNullOrEmpty(name)) nameLabel.LocalizationKey = namelessKey;
        else nameLabel.Text = name;
    }
}
