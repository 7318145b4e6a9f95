/*
 * Keeps one target pocket in the shared TargetPocketSystem; subclasses replace it by clearing it
 * or by calling SelectPocketNextTurn. Preparing a turn keeps a pocket already selected, while
 * restoring a turn chooses afresh. Both first subscribe to the match state, so that the pocket is
 * cleared once the match is no longer ongoing.
 */
using Game.Audio;
using Game.Matches.TargetPockets;
using Game.Physics;

namespace Game.Matches.Rules.Pockets;

/// <summary>Only one pocket counts, and it is one that can be reached.</summary>
public abstract class PocketRuleConvenientPocket : PocketRuleBase
{
    private MatchStateVariable followed;

    protected static TargetPocketSystem TargetPocket => GameplayService.Instance.TargetPocket;

    /// <summary>Keeps the pocket, or finds the first one.</summary>
    public override void OnMatchPrepareNewTurn()
    {
        FollowMatchState();
        if (Shared.CurrentMatchState.Value != MatchState.Ongoing) TargetPocket.ClearCachedVariables();
        else if (TargetPocket.SelectedPocket == null) SelectPocketNextTurn();
    }

    public override void PrepareTurns()
    {
        FollowMatchState();
        SelectPocketNextTurn();
    }

    public override bool IsTargetPocket(Pocket pocket) => TargetPocket.IsTargetPocket(pocket);

    public override void OnMatchEnd()
    {
        // Leaves the very variable that was joined, and the null below lets the next match
        // subscribe again.
        if (followed != null) followed.OnValueChanged -= OnMatchStateChanged;
        followed = null;
    }

    protected static void SelectPocketNextTurn()
    {
        TargetPocket.ClearCachedVariables();
        // With no target in play the old pocket stays cleared and no new one is sought.
        if (!Shared.CurrentTargetBalls.Values.Any(static ball => ball.IsInPlay())) return;
        if (TargetPocket.GetTargetPocket(PocketSelection.First) == null) return;
        TargetPocket.ShowHighlightFx();
        AudioEvents.PocketGlow.Trigger(1);
    }

    private void FollowMatchState()
    {
        // Runs at every preparation, so without this guard the handler would be added once per
        // turn.
        if (followed != null) return;
        followed = Shared.CurrentMatchState;
        followed.OnValueChanged += OnMatchStateChanged;
    }

    private static void OnMatchStateChanged(MatchState state)
    {
        if (state != MatchState.Ongoing) TargetPocket.ClearCachedVariables();
    }
}
