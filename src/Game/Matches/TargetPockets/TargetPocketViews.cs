/*
 * Draws debug lines, wedges and extra glows that explain the system's choice of pocket. Each menu
 * action hands Show a drawing delegate, which is kept in currentView and run by Draw. Register
 * ties this to the match: a turn's start draws the kept view afresh, a shot clears the drawing but
 * keeps the view, and a new match forgets both. What is drawn is remembered in two lists, so that
 * Clear can take it away again.
 */
using System.Numerics;
using Engine.Drawing;
using Game.Debug;
using Game.Physics;

namespace Game.Matches.TargetPockets;

/// <summary>Shows designers on the table why a target pocket was chosen. A view stays from turn to turn until another is asked for.</summary>
[DebuggableClass("Target Pocket System")]
public sealed class TargetPocketViews(TargetPocketSystem system)
{
    private const float WedgeLength = 100;

    private static readonly Color toPocket = new(1, 0.8f, 0.2f, 0.5f), toCueBall = new(1, 1, 1, 0.4f);

    private readonly List<SceneObject> shown = [];
    /// <summary>
    /// Balls draw their own wedge, so there is no scene object to destroy; the ball itself is
    /// remembered and told to hide it.
    /// </summary>
    private readonly List<Ball> withWedge = [];
    private Action currentView;
    private int cycleIndex;

    private static MatchVariables Shared => MatchVariables.Instance;
    private static bool IsAtTheTable => GameplayService.Instance.CurrentMatch != null;

    [DebuggableAction("Show Selected Ball Angle Threshold")]
    public void ShowSelectedBallAngle() => Show(() => DrawWedge(system.SelectedBall));

    [DebuggableAction("Show All Possible Balls Angle Threshold")]
    public void ShowPossibleBallAngles() => Show(() =>
    {
        foreach (TargetPocketData candidate in system.Candidates)
            if (candidate.BallHasFreePathToCueBall) DrawWedge(candidate.Ball);
    });

    [DebuggableAction("Show All Balls Angle Threshold")]
    public void ShowAllBallAngles() => Show(() =>
    {
        foreach (Ball ball in Shared.CurrentTargetBalls.Values) DrawWedge(ball);
    });

    [DebuggableAction("Show Selected Target Pocket Selection Path")]
    public void ShowSelectedPath() => Show(() => DrawPaths(system.SelectedBall, [system.SelectedPocket]));

    [DebuggableAction("Show All Possible Target Pocket Selection Path")]
    public void ShowPossiblePaths() => Show(() =>
    {
        foreach (TargetPocketData candidate in system.Candidates) DrawPaths(candidate.Ball, candidate.VisualPockets);
    });

    [DebuggableAction("Cycle Through Possible Target Pockets", "c")]
    public void ShowNextPaths()
    {
        // Raised before drawing, so with three candidates the first call shows index 1, then 2,
        // then 0.
        cycleIndex++;
        Show(() =>
        {
            // The index is read anew at each draw, so a later turn with fewer candidates still
            // gets a valid one. The count is not zero here: Draw goes on only with a chosen
            // pocket, and that comes from a non-empty list.
            TargetPocketData candidate = system.Candidates[cycleIndex % system.Candidates.Count];
            DrawPaths(candidate.Ball, candidate.VisualPockets);
        });
    }

    [DebuggableAction("Remove Debug Lines")]
    public void Remove()
    {
        // Without this the next turn's start would draw the view again.
        currentView = null;
        Clear();
    }

    [DebuggableAction("Remove Pocket Selection")]
    public void RemoveSelection()
    {
        system.ClearCachedVariables();
        Remove();
    }

    [DebuggableAction("Copy Balls Positions")]
    public void CopyBallPositions()
    {
        if (IsAtTheTable) Application.Clipboard = system.GetBallsPositionLog();
    }

    [DebuggableAction("Print Pocket Resolver Selection ")]
    public void PrintResolver() => DebugMenu.Log(system.LastResolver);

    /// <summary>Offers the views in the debug menu, and keeps them up to date.</summary>
    internal void Register()
    {
        DebugMenu.RegisterDebuggableObject(this);
        GameplayService.Instance.OnMatchAwakeEvent += Remove;
        GameplayService.Instance.OnMatchTurnStartEvent += Draw;
        GameplayService.Instance.OnMatchShotTakenEvent += Clear;
    }

    private void Show(Action view)
    {
        currentView = view;
        Draw();
    }

    private void Draw()
    {
        Clear();
        // The match is checked before its balls are read. GetTargetPocket chooses a pocket if none
        // is set, so opening a view can itself make the choice that the rules then use.
        if (currentView is null || !IsAtTheTable || Shared.CurrentTargetBalls.Values.Length == 0 || system.GetTargetPocket(PocketSelection.First) == null)
            return;
        system.ShowHighlightFx();
        currentView();
    }

    /// <summary>Takes away what is drawn, until the next turn.</summary>
    public void Clear()
    {
        foreach (SceneObject line in shown) EngineObject.Destroy(line);
        shown.Clear();
        foreach (Ball ball in withWedge)
            if (ball != null) ball.HideDebugLineRenderer();
        withWedge.Clear();
    }

    private void DrawPaths(Ball ball, VisualPocket[] pockets)
    {
        // Twice the radius makes the line as wide as the ball, so it covers the strip the ball
        // sweeps on its way.
        DrawLine(2 * ball.Radius, toCueBall, Shared.CueBall.Value.Position, ball.Position);
        foreach (VisualPocket pocket in pockets)
        {
            DrawLine(2 * ball.Radius, toPocket, ball.Position, pocket.PocketRepresentation.AimPosition);
            // The selected pocket already glows through ShowHighlightFx. The others get a glow of
            // their own, listed in shown so that Clear destroys it.
            if (pocket != system.SelectedPocket) shown.Add(system.AddHighlight(pocket).SceneObject);
        }
        DrawWedge(ball);
    }

    /// <summary>The cone in which the ball's pocket has to lie.</summary>
    private void DrawWedge(Ball ball)
    {
        Vector2 ahead = Vector2.Normalize(ball.Position - Shared.CueBall.Value.Position) * WedgeLength;
        // Half the opening goes to each side of the line from cue ball to ball. With a threshold
        // of 90, the cue ball at (0, 0) and the ball at (10, 0), the edges end about (70.7, 70.7)
        // and (70.7, -70.7) away from the ball.
        float half = float.DegreesToRadians(system.AngleThreshold / 2);
        withWedge.Add(ball);
        ball.ShowDebugLinePoints(
            ball.Position + Vector2.Transform(ahead, Matrix3x2.CreateRotation(half)), ball.Position,
            ball.Position + Vector2.Transform(ahead, Matrix3x2.CreateRotation(-half)));
    }

    private void DrawLine(float width, Color color, Vector2 start, Vector2 end)
    {
        SceneObject line = new("TargetPocketDebugLine");
        LineRenderer renderer = line.AddComponent<LineRenderer>();
        renderer.SetPoints(start, end);
        (renderer.Width, renderer.Color, renderer.SortingOrder) = (width, color, 1);
        shown.Add(line);
    }
}
