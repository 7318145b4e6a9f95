using Engine.Content;
using Game.Variables;

namespace Game.Matches;

/// <summary>
/// How a match stands. Whoever wins, loses, leaves or resumes it writes one of these into <see cref="MatchVariables.CurrentMatchState"/>,
/// and the match acts on it.
/// </summary>
public sealed class MatchState : DataAsset
{
    /// <summary>Turns are prepared and shots may be taken.</summary>
    public static MatchState Ongoing => Get(nameof(Ongoing));
    /// <summary>The goal is reached. The turn rule counts the turns left, then declares the win.</summary>
    public static MatchState PrepareWin => Get(nameof(PrepareWin));
    public static MatchState Won => Get(nameof(Won));
    /// <summary>No turn is left, and the player may buy some.</summary>
    public static MatchState LossOutOfTurns => Get(nameof(LossOutOfTurns));
    /// <summary>The player gave up after running out of turns.</summary>
    public static MatchState LossPopup => Get(nameof(LossPopup));
    public static MatchState Restarting => Get(nameof(Restarting));
    public static MatchState Quit => Get(nameof(Quit));

    private static MatchState Get(string name) => Library.Get<MatchState>(name);
}

public sealed class MatchStateVariable : Variable<MatchState>;
