using System.Collections;
using System.Numerics;
using Game.Economy;
using Game.Matches.Rules;
using Game.Physics;
using Game.States;
using Game.Variables.Commands;
using Game.Variables.History;

namespace Game.Matches;

/// <summary>
/// Takes back the last shot: balls, turns, score and all else that the history records. A potted cue ball can take back its
/// own shot in the same way, but then the turn stays spent.
/// </summary>
public sealed class RedoTurnSystem : Behaviour
{
    private const float FadeOutTime = 0.5f, RestAfterFade = 1, RestAfterSpawn = 0.5f;
    private const float SamePlace = 1e-10f;

    [Field] private MatchHistory matchHistory;
    [Field] private ResetOnPottedCueBallEvent resetOnPottedCueBallEvent;
    [Field] private ExtraShotsEventDelegate extraShotsEventDelegate;
    [Field] private PermanentCoinMovementEvent permanentCoinMovementEvent;
    [Field] private ScriptableEvent onRedoWillLoadPreviousMemento;
    [Field] private ScriptableEvent onRedoFinished;

    private static MatchVariables Shared => MatchVariables.Instance;
    private static Ruleset Rules => Shared.CurrentRuleset.Value;
    private static TurnPreparation Preparation => GameplayService.Instance.CurrentMatch.Preparation;

    /// <summary>Whether there is a shot to take back, and none is being taken back.</summary>
    public bool CanRedo => !Shared.IsRedoTurnActive.Value && matchHistory.HistorySize > 1;

    /// <summary>Takes the last shot back, if it can.</summary>
    public void Redo()
    {
        if (!CanRedo) return;
        Shared.IsRedoTurnActive.Value = true;
        if (StateIdentifiers.OutOfTurnsState.IsOpen) StateIdentifiers.OutOfTurnsState.Exit();
        StartRoutine(RunRedo(FindMovedBalls()));
    }

    protected override void Initialize()
    {
        resetOnPottedCueBallEvent.OnResetOnPottedCueBallEvent += RedoSpentTurn;
        extraShotsEventDelegate.OnExtraShotsPurchasedOnOutOfTurnsEvent += ContinueMatch;
        permanentCoinMovementEvent.OnPermanentCoinMovementEvent += KeepCoins;
        GameplayService.Instance.OnRedoTurnSystemAwake(this);
    }

    protected override void Teardown()
    {
        resetOnPottedCueBallEvent.OnResetOnPottedCueBallEvent -= RedoSpentTurn;
        extraShotsEventDelegate.OnExtraShotsPurchasedOnOutOfTurnsEvent -= ContinueMatch;
        permanentCoinMovementEvent.OnPermanentCoinMovementEvent -= KeepCoins;
        GameplayService.Instance.OnRedoTurnSystemDestroyed();
        Shared.IsRedoTurnActive.Value = Shared.IsResettingOnPottedCueBall.Value = Shared.BlockGameplayInput.Value = false;
    }

    /// <summary>The balls that lie elsewhere than in the snapshot that comes back.</summary>
    private static List<Ball> FindMovedBalls()
    {
        IEnumerator<BallVariablesMemento> snapshots = Shared.CurrentBalls.History.MementosEnumerator;
        snapshots.MoveNext();
        snapshots.MoveNext();
        return [.. snapshots.Current.BallMementos
            .Where(ball => ball.Ball != null && ball.Ball.Type != BallType.Virtual && Vector2.DistanceSquared(ball.Ball.Position, ball.Position) >= SamePlace)
            .Select(ball => ball.Ball)];
    }

    private IEnumerator RunRedo(List<Ball> moved)
    {
        ICue cue = Shared.CurrentCue.Value;
        Shared.BlockGameplayInput.Value = true;
        Shared.CurrentMatchState.Value = MatchState.Ongoing;
        TurnPreparation.TakeFromPlayer();
        if (Shared.IsMoveCueBallActive.Value) Shared.IsMoveCueBallActive.Value = false;
        cue?.Fade(fadeOut: true);
        foreach (Ball ball in moved)
        {
            if (ball.SceneObject.IsActiveInHierarchy) ball.Fade(fadeOut: true, FadeOutTime);
            else ball.SetAlpha(0);
        }
        yield return new WaitSeconds(RestAfterFade);

        RestoreTable();
        foreach (Ball ball in moved)
            if (ball.SceneObject.IsActiveInHierarchy) yield return ball.GetComponent<BallSpawner>().PlaySpawnAnimation();

        Preparation.PrepareRestoredTurn();
        yield return new WaitSeconds(RestAfterSpawn);

        if (Shared.CurrentMatchState.Value == MatchState.Ongoing) cue?.Prepare();
        cue?.Fade(fadeOut: false);
        if (Shared.IsResettingOnPottedCueBall.Value) RecordSpentTurn();
        TurnPreparation.HandToPlayer();
        Shared.IsRedoTurnActive.Value = false;
        Shared.BlockGameplayInput.Value = false;
        Rules.TurnConditionalCommandRule.ResetCommands();
        onRedoFinished.Trigger();
    }

    private void RestoreTable()
    {
        onRedoWillLoadPreviousMemento.Trigger();
        Shared.Coins.ChangeWithShot(matchHistory.LoadPreviousMemento);
        KeepCoins(Shared.Coins.Value - CoinHistory.CurrentMemento.Value); // what was won and spent could not be taken, and is no debt
        Rules.TurnConditionalCommandRule.ResetCommands(); // what the shot has won goes with it
        Shared.CurrentPotHud.Value?.Restart();
        Preparation.RestoreBalls();
        Shared.CurrentTable.Value.UpdateVisuals();
    }

    /// <summary>Takes back the shot that has just ended, and counts its turn.</summary>
    private void RedoSpentTurn()
    {
        if (Shared.CurrentMatchState.Value != MatchState.Ongoing) return; // the player has left while the balls rolled
        TurnAtShot.Value++;
        matchHistory.SaveMemento(); // stands for the present, which the redo drops
        Shared.IsResettingOnPottedCueBall.Value = true;
        Redo();
    }

    /// <summary>Lets an undo lead back to before the shot, and begins a new turn.</summary>
    private void RecordSpentTurn()
    {
        TurnAtShot.Value--;
        Shared.ConsecutiveBallsShot.Clear();
        matchHistory.SaveMemento();
        Shared.IsResettingOnPottedCueBall.Value = false;
    }

    private static VariableMemento<int> TurnAtShot => ((IntVariableHistoryElement)Shared.CurrentTurn.GetHistoryElement()).CurrentMemento;

    /// <summary>The turn that there was no more is prepared again.</summary>
    private void ContinueMatch()
    {
        matchHistory.DeletePreviousMemento();
        Shared.CurrentMatchState.Value = MatchState.Ongoing;
    }

    private static WalletProductVariableHistoryElement CoinHistory => (WalletProductVariableHistoryElement)Shared.Coins.GetHistoryElement();

    /// <summary>What came or went for good did so in every snapshot too, so that an undo takes back only what its shot won.</summary>
    private static void KeepCoins(long amount)
    {
        IEnumerator<WalletProductVariableMemento> snapshots = CoinHistory.MementosEnumerator;
        while (snapshots.MoveNext()) snapshots.Current.Value += amount;
    }
}

/// <summary>What the undo helper does.</summary>
public sealed class RedoTurnCommand : Command
{
    public override bool CanExecute => GameplayService.Instance.RedoTurnSystem != null && GameplayService.Instance.RedoTurnSystem.CanRedo;

    public override void Execute() => GameplayService.Instance.RedoTurnSystem.Redo();
}
