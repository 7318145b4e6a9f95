/*
 * Checks when a press or a tap counts as a skip. StartListening takes the handler, a delay during
 * which presses are ignored, and whether only a short tap will do. Press simulates the pointer,
 * and skips counts how often the handler ran.
 */
using Engine.Tests.Interface;
using Game.UI;
using Xunit;

namespace Game.Tests.UI;

public sealed class SkipInputTests : IDisposable
{
    private readonly InterfaceRun run = new();
    private int skips;

    [Theory]
    [InlineData(true, 6, 1)]
    [InlineData(true, 18, 0)] // held too long for a tap
    [InlineData(false, 0, 1)]
    [InlineData(false, 18, 1)]
    public void APressSkipsOnceAndATapMustBeShort(bool tap, int framesHeld, int expected)
    {
        SkipInput.StartListening(Skip, 0, tap);
        run.Frame();
        Press(framesHeld);
        run.Frames(3);
        Assert.Equal((expected, expected == 1, expected == 0), (skips, SkipInput.IsTriggered, SkipInput.IsListening));
        // If the first press counted, this one must add nothing; if it was held too long,
        // listening goes on and this short tap counts. Either way the total is one.
        Press(3);
        run.Frames(3);
        Assert.Equal(1, skips);
    }

    [Fact]
    public void EarlyPressesDontCount()
    {
        SkipInput.StartListening(Skip, 0.3f, false);
        // The press begins and ends within the delay, and is not remembered when the delay is
        // over.
        Press(6);
        run.Frames(30);
        Assert.Equal(0, skips);
    }

    [Fact]
    public void AHandlerMayListenForTheNextSkipAndOthersJoinTheLast()
    {
        // The handler starts a new round while the old one is being reported, and finishing the
        // old must not cancel it.
        SkipInput.StartListening(() => SkipInput.StartListening(Skip, 0, false), 0, false);
        run.Frame();
        Press(0);
        run.Frames(2);
        Assert.True(SkipInput.IsListening);
        // Joining shortly after a skip calls the new handler immediately, even though the next
        // round has begun.
        SkipInput.OnTriggeredEvent += Skip;
        Assert.Equal(1, skips);
        Press(0);
        run.Frames(2);
        Assert.Equal(2, skips);
        run.Frames(36);
        // After 36 frames the last skip is too old to join, and nothing listens any more, so
        // neither this nor the press counts.
        SkipInput.OnTriggeredEvent += Skip;
        Press(0);
        run.Frames(2);
        Assert.Equal(2, skips);
    }

    public void Dispose() => run.Dispose();

    private void Skip() => skips++;

    /// <summary>
    /// With zero frames held, down and up fall into the same frame.
    /// </summary>
    private void Press(int framesHeld)
    {
        run.Down(10, 10);
        run.Frames(framesHeld);
        run.Up(10, 10);
        run.Frame();
    }
}
