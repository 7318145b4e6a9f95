namespace Game.Matches.Rules.Presentation;

public sealed class DefaultVisualPottedBallRule : VisualPottedBallRule;
