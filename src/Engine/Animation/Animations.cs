using Engine.Running;

namespace Engine.Animation;

/// <summary>
/// The animation phase of a frame, after updates and routines and before late updates: animators and clip players,
/// then timelines, then tweens.
/// </summary>
[StartHooks]
internal static class Animations
{
    private static readonly PerRun<List<PlayedBehaviour>> players = new(static () => []), timelines = new(static () => []);

    public static void Add(PlayedBehaviour player)
    {
        if (player.IsListed) return;
        player.IsListed = true;
        (player is TimelinePlayer ? timelines : players).Value.Add(player);
    }

    [BeforeFirstScene]
    private static void Join() => FramePhases.Animation.Join(Advance);

    private static void Advance()
    {
        Advance(players.Value);
        Advance(timelines.Value);
        Tweens.Advance();
    }

    private static void Advance(List<PlayedBehaviour> players)
    {
        int count = players.Count, kept = 0;
        for (int i = 0; i < count; i++)
        {
            PlayedBehaviour player = players[i];
            if (player.IsOn) Advance(player);
            player.IsListed = player.IsOn;
            if (player.IsOn) players[kept++] = player;
        }
        players.RemoveRange(kept, count - kept);
    }

    private static void Advance(PlayedBehaviour player)
    {
        try
        {
            player.Advance();
        }
        catch (Exception fault)
        {
            Log.Exception(fault);
        }
    }
}
