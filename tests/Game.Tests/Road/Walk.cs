using Engine.Hosting;
using Xunit;

namespace Game.Tests.Road;

/// <summary>Lends a <see cref="Wayfarer"/> the hand of a <see cref="PlayedGame"/>.</summary>
internal static class Walk
{
    private const double SecondsAFrame = 0.1, LongestWay = 1500;

    extension(PlayedGame game)
    {
        /// <summary>Fails, and tells the last steps, if that is not so after a long time at one level.</summary>
        public void Follow(Wayfarer wayfarer, Func<bool> until)
        {
            List<string> steps = [];
            (int level, double since) = (Wayfarer.Level, game.Host.Seconds);
            while (!until())
            {
                if (level != Wayfarer.Level) (level, since) = (Wayfarer.Level, game.Host.Seconds);
                if (game.Host.Seconds - since > LongestWay)
                {
                    game.TakePicture("stuck");
                    Assert.Fail($"Stuck. {wayfarer}\nLast steps: {string.Join(", ", steps.TakeLast(30))}\n{string.Join('\n', game.Errors)}");
                }
                if (wayfarer.Look() is { } gesture)
                {
                    steps.Add(gesture.What);
                    game.Make(gesture);
                }
                game.Frame(SecondsAFrame);
            }
        }

        public void Make(Gesture gesture)
        {
            if (gesture == Gesture.Escape) game.PressKey(Key.Escape);
            else game.Drag(gesture.From, gesture.To - gesture.From, frames: gesture.What == "map" ? 40 : 1); // or the map would fly on
        }
    }
}
