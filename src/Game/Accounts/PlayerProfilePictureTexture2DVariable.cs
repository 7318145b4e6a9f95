/*
 * Gives a texture variable a type of its own, adding no members.
 */
using Game.Variables;

namespace Game.Accounts;

public class PlayerProfilePictureTexture2DVariable : TextureVariable;
