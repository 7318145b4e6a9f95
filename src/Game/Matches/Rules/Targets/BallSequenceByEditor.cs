/*
 * Splits the balls that use a sequence into groups, ordered by number, and lets only the balls of
 * the current group be targets. SetupSequence has to run first, as it fills the groups that the
 * other methods index through Shared.CurrentSequenceIndex. OnPrepareTurn keeps the turn's targets
 * in TurnBallTargets and narrows CurrentTargetBalls to the open group; OnBallPotted moves on and
 * narrows again from that kept list. Once the index passes the last group, the next prepared turn
 * asks for the win.
 */
using Game.Physics;

namespace Game.Matches.Rules.Targets;

/// <summary>The balls have to be potted group by group. A group opens as soon as the one before it is potted, even within a shot.</summary>
public sealed class BallSequenceByEditor : BallSequenceRule
{
    /// <summary>The numbers of the groups in their order.</summary>
    private readonly List<int> sequences = [];

    private static int CurrentIndex { get => Shared.CurrentSequenceIndex.Value; set => Shared.CurrentSequenceIndex.Value = value; }
    private bool IsDone => CurrentIndex >= sequences.Count;

    public override void SetupSequence(IReadOnlyList<Ball> balls)
    {
        sequences.Clear();
        CurrentIndex = 0;
        List<BallVariables> groups = [];
        foreach (IGrouping<int, Ball> group in balls.Where(UsesSequence).GroupBy(SequenceOf).OrderBy(group => group.Key))
        {
            BallVariables members = Create<BallVariables>($"Sequence {group.Key}");
            members.SetValues([.. group]);
            groups.Add(members);
            sequences.Add(group.Key);
        }
        // These BallVariables are created here and belong to this rule, which destroys them in
        // OnMatchEnd.
        Shared.BallSequencesValues.SetValues([.. groups]);
        Shared.CurrentBallSequence.SetValues([.. groups.SelectMany(group => group.Values)]);
        Shared.MatchTotalTargetBalls.Value = Shared.CurrentBallSequence.Values.Length;
    }

    public override bool IsBallTarget(Ball ball)
    {
        if (sequences.Count == 0) return true;
        // IsDone is tested first, because CurrentGroup would index past the end once the last
        // group is potted.
        return !IsDone && UsesSequence(ball) && SequenceOf(ball) == sequences[CurrentIndex] && CurrentGroup.Contains(ball);
    }

    public override void OnPrepareTurn()
    {
        // The copy has to come before the narrowing: balls of later groups drop out of
        // CurrentTargetBalls, and only this copy can bring them back within the shot.
        Shared.TurnBallTargets.SetValues([.. Shared.CurrentTargetBalls.Values]);
        LeaveCurrentGroup();
        if (IsDone && Shared.CurrentMatchState.Value == MatchState.Ongoing) Shared.CurrentMatchState.Value = MatchState.PrepareWin;
    }

    public override void OnBallPotted(Ball ball)
    {
        if (!ball.IsObjectBall || IsDone || !IsBallTarget(ball)) return;
        CurrentGroup.RemoveValue(ball);
        if (CurrentGroup.Values.Length > 0) return;
        // With groups 3 and 7, the last ball of 3 takes the index from 0 to 1, and the balls of 7
        // become targets at once.
        CurrentIndex++;
        LeaveCurrentGroup();
    }

    public override void OnMatchEnd()
    {
        foreach (BallVariables group in Shared.BallSequencesValues.Values ?? []) Destroy(group);
        Shared.BallSequencesValues.Clear();
    }

    private static BallVariables CurrentGroup => Shared.BallSequencesValues.Values[CurrentIndex];

    private void LeaveCurrentGroup() =>
        Shared.CurrentTargetBalls.SetValues(Array.FindAll(Shared.TurnBallTargets.Values, ball => ball.IsInPlay() && IsBallTarget(ball)));

    private static bool UsesSequence(Ball ball)
    {
        BallSequencer sequencer = ball.GetComponent<BallSequencer>();
        return sequencer != null && sequencer.UseBallSequence;
    }

    private static int SequenceOf(Ball ball) => ball.GetComponent<BallSequencer>().Sequence;
}
