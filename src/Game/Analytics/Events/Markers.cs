namespace Game.Analytics.Events;

// A marker means nothing but its name, which is what events carry.

/// <summary>A step of the tutorial.</summary>
public sealed class FTUEStep : DataAsset;

/// <summary>Whether something was gained or lost.</summary>
public sealed class FlowType : DataAsset;

/// <summary>Something the player did on the map.</summary>
public sealed class MainMenuInteractionStep : DataAsset;

/// <summary>How a match ended.</summary>
public sealed class MatchOutcome : DataAsset;

/// <summary>What the player answered when asked about reminders.</summary>
public sealed class NotificationsAction : DataAsset;

/// <summary>Where the player was asked about reminders.</summary>
public sealed class NotificationsStep : DataAsset;

/// <summary>Something the player touched at the table.</summary>
public sealed class TableInteractionStep : DataAsset;
