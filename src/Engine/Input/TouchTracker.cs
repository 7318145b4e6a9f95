/*
 * Keeps a list of touches that StartFrame advances before Begin, Move and End apply the new
 * events. An ended touch stays listed until the next StartFrame, so its last phase can be read for
 * one frame.
 */
using System.Numerics;

namespace Engine.Input;

/// <summary>Follows the fingers on the screen. A tap shorter than a frame still begins in one and ends in the next.</summary>
internal sealed class TouchTracker
{
    private readonly List<int> endingNext = [];

    public List<Touch> Touches { get; } = [];

    public bool AnyHeld
    {
        get
        {
            foreach (Touch touch in Touches)
                if (touch.Phase != TouchPhase.Ended) return true;
            return false;
        }
    }

    public void StartFrame()
    {
        // Runs backwards so that a removal shifts only entries already visited.
        for (int i = Touches.Count - 1; i >= 0; i--)
        {
            Touch touch = Touches[i];
            if (touch.Phase == TouchPhase.Ended) Touches.RemoveAt(i);
            else Touches[i] = touch with { Delta = default, Phase = endingNext.Remove(touch.Id) ? TouchPhase.Ended : TouchPhase.Still };
        }
    }

    public void Begin(int id, Vector2 position)
    {
        // A finger that begins again replaces its old entry and drops its pending end, so an id is
        // listed only once.
        if (Find(id) is var place and >= 0) Touches.RemoveAt(place);
        endingNext.Remove(id);
        Touches.Add(new(id, position, default, TouchPhase.Began));
    }

    public void Move(int id, Vector2 position)
    {
        if (Find(id) is not (var place and >= 0)) return;
        Touch touch = Touches[place];
        // Delta adds up within a frame: moves from x 10 to 14 to 20 give 10. Began is kept despite
        // movement.
        Touches[place] = touch with
        {
            Position = position,
            Delta = touch.Delta + position - touch.Position,
            Phase = touch.Phase == TouchPhase.Still ? TouchPhase.Moved : touch.Phase,
        };
    }

    public void End(int id, Vector2 position)
    {
        Move(id, position);
        if (Find(id) is not (var place and >= 0)) return;
        // Setting Ended now would overwrite Began before it was read, so StartFrame applies it
        // later.
        if (Touches[place].Phase == TouchPhase.Began) endingNext.Add(id);
        else Touches[place] = Touches[place] with { Phase = TouchPhase.Ended };
    }

    private int Find(int id)
    {
        for (int i = 0; i < Touches.Count; i++)
            if (Touches[i].Id == id) return i;
        return -1;
    }
}
