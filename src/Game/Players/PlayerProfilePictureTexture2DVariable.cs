/*
 * Gives the profile picture a variable type of its own; all behaviour comes from TextureVariable.
 */
using Game.Variables;

namespace Game.Players;

public class PlayerProfilePictureTexture2DVariable : TextureVariable;
