/*
 * Checks the banners, the strip and the ring that follow a shot, and the arithmetic behind moving
 * numbers and flights. The first three tests run a match and sample the screen at chosen times or
 * after each frame, so their waits depend on how long the animations last. The other two call the
 * counting and curve helpers directly, without a game.
 */
using System.Collections;
using System.Numerics;
using Engine.Interface;
using Game.Matches;
using Game.Presentation;
using Game.Tests.Matches;
using Game.UI.Motion;
using Xunit;
using static Game.Tests.Matches.PlayedMatch;

namespace Game.Tests.Presentation;

/// <summary>What answers a shot on the screen.</summary>
public class MomentTests
{
    [Fact]
    public void BannersOfOneMomentComeInOrderWithoutRepeats()
    {
        using PlayedMatch match = new("TwoGulls");
        (SpecialShotType Type, int Number, float At)[] shots =
        [
            (SpecialShotType.Consecutive, 2, 1), (SpecialShotType.Combo, 0, 1), (SpecialShotType.Cushion, 0, 1), (SpecialShotType.Multi, 0, 1),
            (SpecialShotType.Cushion, 0, 1.1f), (SpecialShotType.Consecutive, 3, 1.1f), (SpecialShotType.Cushion, 0, 9),
        ];
        // The first six shots lie within 0.1 of each other and count as one moment: the second
        // Cushion is dropped, and Consecutive 3 takes the place of Consecutive 2. The Cushion at 9
        // belongs to a later moment and is shown again.
        foreach ((SpecialShotType type, int number, float at) in shots) Shared.SpecialShots.AddValue(new(type, $"{type}{number}", number, "", at, 1));
        Shared.LastPocketedBall.Value = Ball("Ball1");

        List<string> shown = [];
        // Looks once per banner, 0.9 seconds in and then every 1.28 seconds, until no text is
        // found. The limit of nine keeps a banner that never leaves from looping forever.
        for (match.Game.Play(0.9); PlayedGame.TextOf("SpecialShotBanner/Text") is { } text && shown.Count < 9; match.Game.Play(1.28)) shown.Add(text);
        Assert.Equal(["Multi0", "Cushion0", "Combo0", "Consecutive3", "Cushion0"], shown);
        Assert.Empty(Shared.SpecialShots.Values);
    }

    [Fact]
    public void TheStripOfAnOrderMovesOnWithEachPotAndBackWithAnUndo()
    {
        using PlayedMatch match = new("OneTwoTea");
        match.Game.Frame();
        string first = FirstOfStrip;
        match.Pot(Shared.CurrentTargetBalls.Values[0]);
        match.Game.Play(0.5);
        string second = FirstOfStrip;
        Assert.NotEqual(first, second);

        // Unlike the Pot above, this pot is followed by hand, so that pictures can be taken while
        // its answer is still on the screen.
        BeginPot(Shared.CurrentTargetBalls.Values[0]);
        match.Game.PlayUntil(static () => Shared.PottedTargetBalls.Values.Length == 2);
        match.Game.Play(0.25);
        match.Game.TakePicture("match-pot");
        match.Game.Play(0.4);
        match.Game.TakePicture("match-banner");
        // The undo has to wait until the next turn is prepared.
        match.Game.PlayUntil(static () => Shared.TurnPrepared.Value);
        match.Undo();
        Assert.Equal((second, "1/3"), (FirstOfStrip, PlayedGame.TextOf("Progress")));
    }

    [Fact]
    public void TheRingOfAnOrderGoesAndComesBackWithItsLastBall()
    {
        using PlayedMatch match = new("OneTwoTea");
        while (Shared.PottedTargetBalls.Values.Length < 2) match.Pot(Shared.CurrentTargetBalls.Values[0]);
        match.Game.Play(0.5);
        float before = Ring, lowest = 1;
        // Samples the ring after each frame, since it is back at full alpha by the end and a
        // single look would miss that it had gone.
        match.Game.AfterFrame = () => lowest = Math.Min(lowest, Ring);
        match.PotWithCueBall(Shared.CurrentTargetBalls.Values[0]); // which takes the pot back
        Assert.Equal((1, 0, 1), (before, lowest, Ring));
    }

    [Theory]
    [InlineData(0, 1000, 67)]
    [InlineData(1100, 1000, 100)]
    [InlineData(0, 3_000_000_001, 67)]
    public void ACountArrivesExactly(long from, long to, int frames)
    {
        List<long> shown = [];
        // Steps the count by hand, one value for each step, with 1000 as a stop should it never
        // arrive. The target 3,000,000,001 fits neither an int nor a float exactly, so rounding on
        // the way would show in the last value.
        for (IEnumerator count = Counting.Run(from, () => to, 1, shown.Add); count.MoveNext() && shown.Count < 1000;) { }
        Assert.Equal((frames, to), (shown.Count, shown[^1]));
    }

    /// <summary>
    /// Flat flights bend downwards, by the full 20 at length 150 but by just 8 at length 30. The
    /// third rises more than it runs and bends the other way: 101 / 3 + 20 is about 53.67.
    /// </summary>
    [Theory]
    [InlineData(150, 0, -20)]
    [InlineData(30, 0, -8)]
    [InlineData(100, 101, 20)]
    public void FlightsBendByTheirLengthAndDirection(float x, float y, float bend) =>
        Assert.Equal(y / 3 + bend, BezierHelper.GetControlPointsPositions(Vector3.Zero, new(x, y, 0), 20).StartControlPoint.Y, 3);

    private static float Ring => PlayedGame.Find("PotSequenceHUD/Ring").GetComponent<CanvasGroup>().Alpha;
    private static string FirstOfStrip => PlayedGame.Find("PotSequenceHUD/First/Face").GetComponent<Image>().Sprite.Name;
}
