/*
 * Reports a match from variables that other code fills: nothing is stored here, and each call of
 * Queue reads them as they stand at that moment. They must therefore hold the final figures before
 * Queue is called, and a later change doesn't reach an event already queued.
 */
using Game.Variables;

namespace Game.Analytics.Events;

/// <summary>A match has ended, or was interrupted by a trip to the background.</summary>
public sealed class MatchImplementation : DataAsset
{
    [Field] private IntVariable attempts;
    [Field] private StringVariable city;
    [Field] private StringVariable cue;
    [Field] private IntVariable cueBallPotted;
    [Field] private StringVariable difficulty;
    [Field] private LongVariable duration;
    /// <summary>Counted from 0, and sent as players count.</summary>
    [Field] private IntVariable level;
    [Field] private IntVariable livesAvailable;
    [Field] private StringVariable matchId;
    [Field] private IntVariable missedBallsToPot;
    [Field] private StringVariable outcome;
    /// <summary>How many pocket rewards appeared.</summary>
    [Field] private IntVariable matchAppearanceCounter;
    [Field] private IntVariable starObtained;
    /// <summary>The name of the level's file.</summary>
    [Field] private StringVariable carambitId;
    /// <summary>
    /// Null when there is no number of turns to report; the member is then left out of the JSON,
    /// not sent as null.
    /// </summary>
    [Field] private NullableIntVariable turnsAvailable;
    [Field] private IntVariable turnsPlayed;

    /// <summary>
    /// The first level is stored as 0 and gives 1 here, the same number that the event carries.
    /// </summary>
    public int Level => level.Value + 1;
    public string Outcome => outcome.Value;

    /// <summary>
    /// Keys and value types must agree with the "match" entry of the catalogue, or the setter
    /// throws.
    /// </summary>
    public void Queue() => new TallyonEvent("match")
    {
        ["attempts"] = attempts.Value,
        ["city"] = city.Value,
        ["cue"] = cue.Value,
        ["cue_ball_potted"] = cueBallPotted.Value,
        ["difficulty"] = difficulty.Value,
        ["duration"] = duration.Value,
        ["level"] = Level,
        ["lives_available"] = livesAvailable.Value,
        ["match_id"] = matchId.Value,
        ["missed_balls_to_pot"] = missedBallsToPot.Value,
        ["outcome"] = Outcome,
        ["pocket_reward"] = matchAppearanceCounter.Value,
        ["star_obtained"] = starObtained.Value,
        ["carambit_id"] = carambitId.Value,
        ["turns_played"] = turnsPlayed.Value,
    }.WithOptional("turns_available", turnsAvailable.Value).Queue();
}
