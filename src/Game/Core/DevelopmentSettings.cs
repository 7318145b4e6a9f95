using Game.Core.Encryption;

namespace Game.Core;

/// <summary>Kept scrambled, so that nobody switches it on in memory.</summary>
public sealed class DevelopmentSetting(bool defaultValue)
{
    private readonly EncryptedInt runtimeValue = new(defaultValue ? 1 : 0, 3);

    public bool Value => runtimeValue.Value == 1;

    public static implicit operator bool(DevelopmentSetting setting) => setting.Value;
}

/// <summary>Switches that a developer turns on here, for a build of their own. Nothing changes them while the game runs.</summary>
public static class DevelopmentSettings
{
    /// <summary>Replaying and leaving a match ask nothing and need no life.</summary>
    public static readonly DevelopmentSetting FreeLevelEntry = new(false);
    public static readonly DevelopmentSetting UnlockAllLevels = new(false);
    public static readonly DevelopmentSetting NeverEnoughCoins = new(false);
    public static readonly DevelopmentSetting NeverEnoughConsumables = new(false);
    /// <summary>Has no effect.</summary>
    public static readonly DevelopmentSetting DontReplenishLives = new(false);
    public static readonly DevelopmentSetting NeverShowInterstitialOnEditor = new(false);
}
