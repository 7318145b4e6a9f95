/*
 * Keeps the label and a row of HUDBalls in step with the match. It registers itself as the current
 * HUD for as long as it lives, and each change of the total or of the potted balls redraws
 * everything through Refresh, which holds no state of its own.
 */
using Engine.Interface;
using Game.Matches;
using Game.Physics;

namespace Game.Presentation;

/// <summary>
/// Counts the balls that have to be potted and shows some of them: the one potted last, then those that come next. In levels with
/// an order they stand in that order.
/// </summary>
public sealed class PotHUD : Behaviour, IPotHud
{
    [Field] private HUDBall[] balls = [];
    [Field] private Label hudLabel;

    private static MatchVariables Shared => MatchVariables.Instance;

    public void Restart() => Refresh();

    protected override void Initialize()
    {
        Shared.CurrentPotHud.Value = this;
        Shared.MatchTotalTargetBalls.Subscribe(this, OnTotalChanged);
        Shared.PottedTargetBalls.Subscribe(this, OnPotted);
    }

    protected override void Teardown()
    {
        Shared.CurrentPotHud.Value = null;
    }

    private void OnTotalChanged(int total) => Refresh();
    private void OnPotted(Ball[] potted) => Refresh();

    private void Refresh()
    {
        int total = Shared.MatchTotalTargetBalls.Value;
        Ball[] potted = Shared.PottedTargetBalls.Values ?? [];
        hudLabel.Text = $"{potted.Length}/{total}";

        Ball[] all = [.. potted, .. FindGoal().Except(potted)];
        // With 4 places and 10 balls, 3 potted give 2, so the last potted ball leads; 9 potted
        // give 6, so the row stays full to the end. None potted gives 0.
        int first = Math.Clamp(potted.Length - 1, 0, Math.Max(0, all.Length - balls.Length));
        for (int i = 0; i < balls.Length; i++)
        {
            if (first + i < all.Length) balls[i].Show(all[first + i].Number, first + i < potted.Length);
            else balls[i].SceneObject.SetActive(false);
        }
    }

    private static IEnumerable<Ball> FindGoal()
    {
        // Without a ruleset or a total there is no goal to list yet.
        if (Shared.CurrentRuleset.Value is not { } rules || Shared.MatchTotalTargetBalls.Value == 0) return [];
        if (Shared.CurrentBallSequence.Values is { Length: > 0 } sequence) return sequence;
        return Shared.CurrentBalls.Values.Where(ball => ball.Type is not (BallType.Cue or BallType.Virtual) && rules.TargetBallsRule.IsBallTarget(ball));
    }
}
