using System.Numerics;
using Engine.Animation;
using Game.Physics;
using Game.UI.Motion;

namespace Game.Presentation.Helpers;

/// <summary>Takes back the last shot, once there is one. It draws the eye after a bad one, and shows above the offer when no turn is left.</summary>
public sealed class RedoTurnButton : ConsumableCommandButton
{
    [Field] private Animator animator;
    [Field] private HighlightableObject highlightableObject;

    private bool isPlayingRedoAnimation;

    /// <summary>Where it is lifted to while no turn is left. Without a place it stays in its own.</summary>
    public Transform HighlightParent
    {
        get;
        set
        {
            field = value;
            Transform.LocalScale = Vector3.One; // it comes back as large as it left, which must not be in mid-wiggle
        }
    }

    protected override bool CanUse => Command.CanExecute;
    protected override bool KeepsColors => isPlayingRedoAnimation;

    /// <summary>Called by the end of its clip.</summary>
    public void OnRedoTurnAnimationEnded() => isPlayingRedoAnimation = false;

    protected override void Initialize() => Shared.IsRedoTurnActive.Subscribe(this, OnRedoChanged);

    protected override void Update()
    {
        base.Update();
        if (IsAvailable && HighlightParent != null) highlightableObject.ShowHighlight(HighlightParent);
        else highlightableObject.HideHighlight();
    }

    protected override bool ShouldAnimateWiggle() =>
        Shared.CurrentTable.Value.ShotResults is { PocketCollisions: var pots } && (pots.Count == 0 || pots.Any(static pot => pot.Ball.Type == BallType.Cue));

    private void OnRedoChanged(bool isActive)
    {
        if (!isActive || Shared.IsResettingOnPottedCueBall.Value || !IsActiveAndEnabled) return;
        isPlayingRedoAnimation = true;
        animator.SetTrigger("RedoTurn");
    }
}
