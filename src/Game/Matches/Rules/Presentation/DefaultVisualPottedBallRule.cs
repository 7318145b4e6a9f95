using System.Numerics;
using Game.Physics;
using Game.UI.Motion;
using Game.Variables;

namespace Game.Matches.Rules.Presentation;

/// <summary>Celebrates each target at its pocket, though not while the first lesson has the player's eyes.</summary>
public sealed class DefaultVisualPottedBallRule : VisualPottedBallRule
{
    [Field] private Animatable[] visualTemplates = [];
    [Field] private BoolVariable isTutorialFTUEComplete;

    public override void OnBallPocket(BallPocketCollision collision)
    {
        if (Shared.BallResults.GetResult(collision) == null || !Shared.CurrentTargetBalls.Contains(collision.Ball) || !isTutorialFTUEComplete.Value) return;
        foreach (Animatable template in visualTemplates)
            Instantiate(template, new Vector3(collision.Pocket.Position, template.Transform.LocalPosition.Z), Quaternion.Identity).Animate();
    }
}
