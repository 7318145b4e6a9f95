/*
 * Fixes the type arguments for concrete components; the inherited code fills the variable on
 * Initialize and resets it on Teardown if it still holds that component.
 */
using Engine.Drawing;
using Engine.Interface;
using Engine.Sound;

namespace Game.Variables.Registration;

public class RegisterAudioSourceVariable : RegisterComponentVariable<AudioSource, AudioSourceVariable>;

public class RegisterButtonVariable : RegisterComponentVariable<Button, ButtonVariable>;

public class RegisterCameraVariable : RegisterComponentVariable<Camera, CameraVariable>;

public class RegisterTransformVariable : RegisterComponentVariable<Transform, TransformVariable>;
