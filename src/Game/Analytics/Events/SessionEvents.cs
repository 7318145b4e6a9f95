using Game.Variables;

namespace Game.Analytics.Events;

/// <summary>How the player stands when a session begins.</summary>
public sealed class InitImplementation : DataAsset
{
    /// <summary>The accounts that are connected, joined by "_".</summary>
    [Field] private StringVariable loginType;
    [Field] private EncryptedLongVariable coinWallet;
    [Field] private StringVariable livesWallet;
    [Field] private IntVariable maxLevel;
    /// <summary>The reminder that started the game.</summary>
    [Field] private StringVariable notificationId;

    public void Queue() => new TallyonEvent("init")
    {
        ["coin_wallet"] = (int)coinWallet.Value,
        ["connected_accounts"] = (loginType.Value ?? "").Split('_'),
        ["lives_wallet"] = livesWallet.Value,
        ["max_level"] = maxLevel.Value,
    }.WithUnlessEmpty("notification_id", notificationId.Value).Queue();
}

/// <summary>The device on which a session begins.</summary>
public abstract class ClientInitAsset : DataAsset
{
    public abstract void Queue();
}

/// <summary>A stretch of play in the foreground has ended.</summary>
public sealed class SessionImplementation : DataAsset
{
    [Field] private LongVariable sessionLength;
    [Field] private EncryptedLongVariable coinWallet;
    [Field] private StringVariable livesWallet;

    public void Queue() => new TallyonEvent("session")
    {
        ["coin_wallet"] = (int)coinWallet.Value,
        ["lives_wallet"] = livesWallet.Value,
        ["session_length"] = sessionLength.Value,
    }.Queue();
}

/// <summary>The world that the player plays in.</summary>
public sealed class LevelSetImplementation : DataAsset
{
    [Field] private StringVariable worldUserPlayingAt;

    public void Queue() => new TallyonEvent("level_set") { ["world"] = worldUserPlayingAt.Value }.Queue();
}
