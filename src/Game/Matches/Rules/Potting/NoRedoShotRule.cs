namespace Game.Matches.Rules.Potting;

/// <summary>A potted ball has no consequences.</summary>
public sealed class NoRedoShotRule : BallPottedRule;
