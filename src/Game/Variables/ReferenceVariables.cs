using Engine.Drawing;
using Engine.Interface;
using Engine.Sound;

namespace Game.Variables;

// These point at things of the running game and have no stored form.

public class AudioSourceVariable : Variable<AudioSource>;

public class ButtonVariable : Variable<Button>;

public class CameraVariable : Variable<Camera>;

public class TransformVariable : Variable<Transform>;

public class SpriteVariable : Variable<Sprite>;

public class TextureVariable : Variable<Texture>;
