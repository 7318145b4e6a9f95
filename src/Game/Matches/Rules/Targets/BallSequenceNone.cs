/*
 * Overrides nothing, so the behaviour of BallSequenceRule applies unchanged.
 */
namespace Game.Matches.Rules.Targets;

public sealed class BallSequenceNone : BallSequenceRule;
