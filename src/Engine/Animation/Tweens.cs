/*
 * Holds the run's tweens in one list, which shrinks only in Advance: a tween leaves when its own
 * Advance returns false or throws. Killing or completing by owner leaves it listed until then.
 */
using Engine.Objects;
using Engine.Running;

namespace Engine.Animation;

/// <summary>All tweens that play by themselves or could.</summary>
internal static class Tweens
{
    private static readonly PerRun<List<Tween>> tweens = new(static () => []);

    public static void Add(Tween tween) => tweens.Value.Add(tween);

    /// <summary>Moves all on by a frame. One that starts meanwhile waits for the next.</summary>
    public static void Advance()
    {
        List<Tween> all = tweens.Value;
        int count = all.Count, kept = 0;
        for (int i = 0; i < count; i++)
            if (Advance(all[i])) all[kept++] = all[i];
        // With 5 at the start, 3 kept and 1 added meanwhile, indices 3 and 4 go and the newcomer
        // moves to 3.
        all.RemoveRange(kept, count - kept);
    }

    public static void KillAll(EngineObject owner)
    {
        List<Tween> all = tweens.Value;
        for (int i = 0; i < all.Count; i++)
            if (ReferenceEquals(all[i].Owner, owner) && owner is not null) all[i].Kill();
    }

    public static void CompleteAll(EngineObject owner)
    {
        List<Tween> all = tweens.Value;
        // Fixed here, so tweens added by a completion are left alone, unlike in KillAll.
        int count = all.Count;
        for (int i = 0; i < count; i++)
            if (ReferenceEquals(all[i].Owner, owner) && owner is not null) all[i].Complete();
    }

    private static bool Advance(Tween tween)
    {
        try
        {
            return tween.Advance();
        }
        catch (Exception fault)
        {
            tween.Kill();
            Log.Exception(fault);
            return false;
        }
    }
}
