/*
 * Copies each sprite that currentAvatar reports into the Image on the same object, which
 * Initialize looks up before following because Show writes to it.
 */
using Engine.Drawing;
using Engine.Interface;
using Game.Variables;

namespace Game.UI.Bindings;

/// <summary>Has the image beside it show the player's picture.</summary>
public sealed class AvatarImageUpdater : Behaviour
{
    [Field] private SpriteVariable currentAvatar;

    private Image avatarImage;

    protected override void Initialize()
    {
        avatarImage = GetComponent<Image>();
        currentAvatar.Follow(this, Show);
    }

    private void Show(Sprite avatar) => avatarImage.Sprite = avatar;
}
