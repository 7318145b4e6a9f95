using System.Numerics;

namespace Game.Physics.Cushions;

/// <summary>Cuts a shape, given by its corners, out of a closed outline.</summary>
public sealed class OutlineCut(IReadOnlyList<Vector2> outline, IReadOnlyList<Vector2> corners, Func<Vector2, bool> contains)
{
    /// <summary>Leaves out what lies inside, straight from the point where the outline enters to where it leaves.</summary>
    public IReadOnlyList<Vector2> Straight()
    {
        List<Vector2> result = [];
        for (int i = 0; i < outline.Count; i++)
        {
            bool startsInside = contains(outline[i]), endsInside = contains(End(i));
            if (!startsInside) result.Add(outline[i]);
            if (startsInside != endsInside) result.AddRange(FindCrossings(i).Select(crossing => crossing.Point));
        }
        return result;
    }

    /// <summary>Replaces what lies inside by the part of the shape's border between the two crossings.</summary>
    public IReadOnlyList<Vector2> AlongBorder(bool inverted, out IReadOnlyList<Vector2> border)
    {
        List<Vector2> result = [], walked = [];
        bool hasBeenOutside = false;
        for (int i = 0; i < outline.Count; i++)
        {
            bool startsInside = contains(outline[i]);
            hasBeenOutside |= !startsInside;
            if (startsInside && contains(End(i))) continue;
            if (!startsInside) result.Add(outline[i]);
            List<(Vector2 Point, int NextCorner)> crossings = FindCrossings(i);
            if (crossings.Count == 0) continue;

            Add(crossings[0].Point);
            int next = hasBeenOutside ? FollowBorder((i + 1) % outline.Count, crossings[0].NextCorner) : i;
            if (crossings.Count > 1) result.Add(crossings[^1].Point);
            // The border led back to a part that has been dealt with.
            if (next < i) break;
            i = next;
        }
        border = walked;
        return result;

        // Goes from corner to corner until the outline comes out again, and answers on which of its lines.
        int FollowBorder(int from, int first)
        {
            int step = inverted ? -1 : 1, stop = Wrap(first - step);
            for (int corner = first; corner != stop; corner = Wrap(corner + step))
            {
                // Backwards, the first corner lies behind the point where the outline came in.
                if (!inverted || corner != first) Add(corners[corner]);
                for (int line = from; line < outline.Count; line++)
                {
                    if (!PlaneMath.AreLinesIntersecting(outline[line], End(line), corners[corner], corners[Wrap(corner + step)], out Vector2 exit)) continue;
                    Add(exit);
                    return line;
                }
            }
            return from;
        }

        void Add(Vector2 point)
        {
            walked.Add(point);
            result.Add(point);
        }

        int Wrap(int corner) => PlaneMath.NegativeMod(corner, corners.Count);
    }

    private Vector2 End(int line) => outline[(line + 1) % outline.Count];

    private List<(Vector2 Point, int NextCorner)> FindCrossings(int line)
    {
        List<(Vector2, int)> found = [];
        for (int corner = 1; corner < corners.Count; corner++)
        {
            if (PlaneMath.AreLinesIntersecting(outline[line], End(line), corners[corner - 1], corners[corner], out Vector2 point)) found.Add((point, corner));
        }
        return found;
    }
}
