/*
 * Measures by Levenshtein distance, ignoring case, how far a wrong name is from each known one,
 * and offers the closest if few letters differ.
 */
namespace Engine.Content;

/// <summary>Finds what somebody probably meant to write.</summary>
internal static class Spelling
{
    /// <summary>" Did you mean …?" with the most similar name, or nothing if none is close.</summary>
    public static string Hint(string wrong, IEnumerable<string> known)
    {
        string nearest = Nearest(wrong, known);
        return nearest == null || nearest == wrong ? "" : $" Did you mean \"{nearest}\"?";
    }

    public static string Nearest(string wrong, IEnumerable<string> known)
    {
        string nearest = null;
        // A distance must be below this: up to 8 letters allow 2 changes, 9 allow 3. On a tie the
        // earlier name stays.
        int least = Math.Max(2, wrong.Length / 3) + 1;
        foreach (string name in known)
        {
            int distance = Distance(wrong, name);
            if (distance < least) (nearest, least) = (name, distance);
        }
        return nearest;
    }

    private static int Distance(string a, string b)
    {
        int[] row = [.. Enumerable.Range(0, b.Length + 1)];
        for (int i = 1; i <= a.Length; i++)
        {
            int diagonal = row[0];
            row[0] = i;
            for (int j = 1; j <= b.Length; j++)
            {
                // Here row[j] still holds the result for the previous letter of a, row[j - 1] that
                // for this one. "tga" against "tag" gives 2.
                int change = diagonal + (char.ToLowerInvariant(a[i - 1]) == char.ToLowerInvariant(b[j - 1]) ? 0 : 1);
                diagonal = row[j];
                row[j] = Math.Min(change, Math.Min(row[j], row[j - 1]) + 1);
            }
        }
        return row[^1];
    }
}
