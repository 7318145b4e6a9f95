/*
 * Checks how the target pocket is chosen, shown and enforced. Matches are set up with a pocket
 * rule that picks a new pocket per turn or per pot, and the tests read the selected ball and
 * pocket, and the name of the resolver that found them, from the TargetPocketSystem. Others look
 * up the highlight and the helper lines in the scene. The system follows the running match, so its
 * selection may change after each pot or undo.
 */
using System.Numerics;
using Engine.Drawing;
using Game.Matches;
using Game.Matches.TargetPockets;
using Game.Physics;
using Xunit;
using static Game.Tests.Matches.PlayedMatch;

namespace Game.Tests.Matches.Rules;

public class TargetPocketTests
{
    /// <summary>
    /// Within this class the name hides the System namespace, so System.Views and the like refer to
    /// this property.
    /// </summary>
    private static TargetPocketSystem System => GameplayService.Instance.TargetPocket;

    /// <summary>The pocket is one that can be reached, found by the first idea that fits.</summary>
    [Theory]
    [InlineData("GetFirstTargetPocket", "PocketTopRight", "60 30")]
    [InlineData("GetFirstTargetPocket", "PocketBottomRight", "60 -30")]
    [InlineData("GetPocketForBallsTooCloseToPocket", "PocketTopLeft", "-122 57", "-118 50")]
    [InlineData("GetPocketIfBallIsNearToCushion", "PocketTopLeft", "-115 20")]
    [InlineData("GetClosestPocketWithIncreasedAngleThreshold", "PocketTopLeft", "-110 20")]
    public void ThePocketCanBeReached(string resolver, string pocket, params string[] places)
    {
        using PlayedMatch match = On("""
            "pocketRule": "NewPerTurn"
            """, string.Join(',', places.Select((place, i) => $$"""{ "use": "Ball{{i + 1}}", "position": [{{place.Replace(' ', ',')}}] }""")));
        // The resolver is compared as well as the pocket, since another one could arrive at the
        // same pocket and hide that the intended case was missed.
        Assert.Equal((resolver, pocket), (System.LastResolver, System.SelectedPocket.Name));
    }

    /// <summary>
    /// Ball1 is the sole target, and the other four stand about 15 units around it, so no resolver
    /// finds a way. The choice then falls back to the first pocket instead of none.
    /// </summary>
    [Fact]
    public void ATargetThatIsWalledInGetsTheFirstPocketAndAnError()
    {
        using PlayedMatch match = On("""
            "pocketRule": "NewPerTurn", "targetBallsRule": "On"
            """, """
            { "use": "Ball1", "position": [-108, 0], "BallTargetter": { "isTarget": true } }, { "use": "Ball2", "position": [-110, 15] },
            { "use": "Ball3", "position": [-110, -15] }, { "use": "Ball4", "position": [-95, 6] }, { "use": "Ball5", "position": [-95, -6] }
            """);
        match.Game.ExpectErrors(NoPocketInSight);
        Assert.Same(Shared.CurrentPockets.Values[0], System.SelectedPocket);
        // Only the beginning is compared, so the message may go on with details.
        Assert.Contains(match.Game.Errors, static error => error.StartsWith(NoPocketInSight));
    }

    [Fact]
    public void ANewPocketIsDarkBeforeItGlows()
    {
        using PlayedMatch match = new("HarbourLights");
        match.Game.Play(1);
        // Shows that the glow does rise with time; without this, the zero below would prove
        // nothing.
        Assert.NotEqual(0, Glow);
        // Hiding and showing follow each other without a frame between, so the old brightness
        // would still be visible if it were carried over.
        System.HideHighlightFx();
        System.ShowHighlightFx();
        match.Game.Frame();
        Assert.Equal(0, Glow);
    }

    private static float Glow => PlayedGame.Find("TargetPocketHighlight/Glow").GetComponent<SpriteRenderer>().Color.A;

    [Fact]
    public void AMatchKnowsThePocketsOfItsTable()
    {
        using PlayedMatch match = On("", """{ "use": "Ball1", "position": [60, 30] }""");
        IReadOnlyList<Pocket> pockets = Shared.CurrentTable.Value.TableProperties.GetPockets();
        // Compares element by element, so the match must also keep the order of the table's
        // pockets.
        Assert.Equal(pockets, Shared.CurrentPockets.GetRepresentations());
        Assert.True(Shared.CurrentPockets.ContainsRepresentation(pockets[^1]));
        // A pocket made here does not belong to the table, so it must not be found.
        Assert.False(Shared.CurrentPockets.ContainsRepresentation(StandardPocketAt(Vector2.Zero)));

        static Pocket StandardPocketAt(Vector2 place) => new(place, place, StandardTableShape.PocketRadius, place, [], 0, place);
    }

    [Fact]
    public void ABallShowsTheConeOfItsPocketUntilTheLinesAreRemoved()
    {
        using PlayedMatch match = On("""
            "pocketRule": "NewPerTurn"
            """, """{ "use": "Ball1", "position": [60, 30] }""");
        System.Views.ShowSelectedBallAngle();
        LineRenderer line = PlayedGame.Find("Ball1/DebugLine").GetComponent<LineRenderer>();
        // Three points with the ball in the middle: the two sides of the cone meet at the ball.
        Assert.Equal((3, Ball("Ball1").Position), (line.Points.Count, line.Points[1]));
        System.Views.Remove();
        Assert.Null(PlayedGame.Find("Ball1/DebugLine"));
    }

    /// <summary>A pocket may be chosen between two pictures, while balls roll.</summary>
    [Fact]
    public void ABallStandsInTheWayWhereItIsNow()
    {
        using PlayedMatch match = On("""
            "pocketRule": "NewPerTurn", "targetBallsRule": "On"
            """, """
            { "use": "Ball1", "position": [60, 30], "BallTargetter": { "isTarget": true } }, { "use": "Ball2", "position": [0, -40] }
            """);
        Assert.Equal("GetFirstTargetPocket", System.LastResolver);
        // Ball2 is put halfway between cue ball and target without playing a frame, so the search
        // has to use the ball's current position and not its picture.
        Ball("Ball2").Position = (Ball("Ball1").Position + Shared.CueBall.Value.Position) / 2;
        // The choice made at the start is cached and has to be cleared first, or the search could
        // work with the old positions.
        System.ClearCachedVariables();
        System.GetTargetPocket(PocketSelection.First);
        Assert.NotEqual("GetFirstTargetPocket", System.LastResolver);
    }

    /// <summary>
    /// Ball2 comes only after one target is potted, so for a moment no target is left on the table.
    /// The new pocket has to be chosen after its arrival, and Ball2 lies near the bottom left one.
    /// </summary>
    [Fact]
    public void ABallThatComesAfterTheLastOneGetsAPocketOfItsOwn()
    {
        using PlayedMatch match = On("""
            "pocketRule": "NewPerPot", "spawnerRule": "AfterXTarget"
            """, """
            { "use": "Ball1", "position": [60, 30] }, { "use": "Ball2", "position": [-100, -45], "BallSpawner": { "spawnBall": true, "spawnAt": 1 } }
            """);
        match.Pot(Ball("Ball1"), System.SelectedPocket);
        Assert.Equal(("Ball2", "PocketBottomLeft"), (System.SelectedBall.Name, System.SelectedPocket.Name));
    }

    [Fact]
    public void OnlyTheTargetPocketCountsAndEachPotBringsANewOne()
    {
        using PlayedMatch match = On("""
            "pocketRule": "NewPerPot", "targetBallsRule": "On"
            """, """
            { "use": "Ball1", "position": [60, 30], "BallTargetter": { "isTarget": true } },
            { "use": "Ball2", "position": [60, -30], "BallTargetter": { "isTarget": true } },
            { "use": "Ball3", "position": [0, 40] }
            """);
        VisualPocket first = System.SelectedPocket;
        Assert.True(PlayedGame.Find("TargetPocketHighlight") != null);

        // Any pocket but the selected one will do for the pots that must not count.
        VisualPocket other = Array.Find(Shared.CurrentPockets.Values, pocket => pocket != first);
        match.Pot(Ball("Ball1"), other); // a target in another pocket returns
        Assert.True(Ball("Ball1").IsInPlay() && Shared.DidFailShot.Value);
        match.Pot(Ball("Ball3"), other); // any other ball stays down
        Assert.False(Ball("Ball3").IsInPlay());
        Assert.Equal(0, Shared.CurrentScore.Value);
        // Neither pot counted, so the selection stays although the rule brings a new pocket per
        // pot.
        Assert.Same(first, System.SelectedPocket);

        match.Pot(Ball("Ball1"), first);
        Assert.False(Ball("Ball1").IsInPlay() || Shared.DidFailShot.Value);
        Assert.Equal("Ball2", System.SelectedBall.Name);
        match.Undo();
        // After the undo a pocket must be selected again. The pots below ask for the current one,
        // as it need not be the first.
        Assert.NotNull(System.SelectedPocket);
        match.Pot(Ball("Ball1"), System.SelectedPocket);
        match.Pot(Ball("Ball2"), System.SelectedPocket);
        Assert.Equal(MatchState.Won, State);
        // With no target left after the win, nothing stays selected.
        Assert.Null(System.SelectedPocket);
        Assert.Empty(match.Game.Errors);
    }
}
