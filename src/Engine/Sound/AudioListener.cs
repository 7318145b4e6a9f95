using Engine.Objects;

namespace Engine.Sound;

/// <summary>The player's ears. All sound reaches them alike, wherever this stands.</summary>
public sealed class AudioListener : Component;
