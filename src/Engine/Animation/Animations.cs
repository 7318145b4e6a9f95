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
        int played = Advance(players.Value, from: 0), shown = Advance(timelines.Value, from: 0);
        Tweens.Advance();
        // What all this has brought in begins now, or it would be drawn once as it was authored.
        Advance(players.Value, played);
        Advance(timelines.Value, shown);
    }

    /// <summary>Moves on those from an index, and answers how many the list then has without those that came meanwhile.</summary>
    private static int Advance(List<PlayedBehaviour> players, int from)
    {
        int count = players.Count, kept = from;
        for (int i = from; i < count; i++)
        {
            PlayedBehaviour player = players[i];
            if (player.IsOn) Advance(player);
            player.IsListed = player.IsOn;
            if (player.IsOn) players[kept++] = player;
        }
        players.RemoveRange(kept, count - kept);
        return kept;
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
