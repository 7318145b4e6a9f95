/*
 * Searches the machine's font folders and picks a typeface that can show a given character. Files,
 * loaded faces and the two preference orders are lazy and build on one another, so the first Match
 * pays for the search and the loading. Later calls for the same character and boldness are
 * answered from a dictionary under a lock.
 */
using Engine.Running;
using SkiaSharp;

namespace Engine.Text;

/// <summary>The fonts installed on this machine.</summary>
public static class DeviceFonts
{
    private const int Bold = 700, Regular = 400;

    private static readonly Lazy<string[]> files = new(Find);
    /// <summary>
    /// Files that Skia can't read give null and are left out.
    /// </summary>
    private static readonly Lazy<SKTypeface[]> faces =
        new(static () => [.. Files.Select(static file => SKTypeface.FromFile(file)).Where(static face => face != null)]);
    private static readonly Lazy<SKTypeface[]> regularFirst = new(static () => SortFor(Regular)), boldFirst = new(static () => SortFor(Bold));
    private static readonly Dictionary<(int Character, bool IsBold), SKTypeface> matches = [];
    private static readonly PerRun<bool> hasComplained = new();

    /// <summary>Paths of all installed font files, always in the same order.</summary>
    public static IReadOnlyList<string> Files => files.Value;

    /// <summary>Finds an installed typeface that has a character, or null. Plain upright ones come first.</summary>
    internal static SKTypeface Match(int character, int weight)
    {
        // Control characters such as line breaks have no glyph to look for, so they give null
        // without a warning.
        if (character < ' ') return null;
        bool isBold = weight >= 600;
        SKTypeface match;
        lock (matches)
        {
            // A null result is stored as well, so a character that no face has is searched for
            // once per boldness.
            if (!matches.TryGetValue((character, isBold), out match))
                matches[(character, isBold)] = match = Array.Find((isBold ? boldFirst : regularFirst).Value, face => Has(face, character));
        }
        // The flag is shared by all characters: the first one without a face is named, later ones
        // in the run return null quietly.
        if (match == null && !hasComplained.Value)
        {
            hasComplained.Value = true;
            Log.Warning($"No font on this machine has the character U+{character:X4}. Boxes stand in for it and others like it.");
        }
        return match;
    }

    internal static bool Has(SKTypeface face, int character)
    {
        using SKFont font = face.ToFont();
        return font.ContainsGlyph(character);
    }

    /// <summary>
    /// The lowest sum comes first. For weight 400, an upright bold face of 700 scores 300 and so
    /// precedes a fixed-pitch regular one at 500 and an italic one at 1000. Equal sums keep the
    /// order of Files, because OrderBy is stable.
    /// </summary>
    private static SKTypeface[] SortFor(int weight) => [.. faces.Value.OrderBy(face =>
        Math.Abs(face.FontWeight - weight) + (face.IsItalic ? 1000 : 0) + (face.IsFixedPitch ? 500 : 0)
        + (face.FamilyName.Contains("Serif", StringComparison.Ordinal) ? 200 : 0) + Math.Abs(face.FontWidth - (int)SKFontStyleWidth.Normal) * 50)];

    private static string[] Find()
    {
        string home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
        string[] folders =
        [
            Environment.GetFolderPath(Environment.SpecialFolder.Fonts),
            "/usr/share/fonts", "/usr/local/share/fonts", Path.Combine(home, ".fonts"), Path.Combine(home, ".local/share/fonts"),
            "/System/Library/Fonts", "/Library/Fonts", Path.Combine(home, "Library/Fonts"),
        ];
        // Folders that may not be read are skipped instead of ending the search with an exception.
        EnumerationOptions everywhere = new() { RecurseSubdirectories = true, IgnoreInaccessible = true };
        // The folders belong to several systems, so those that don't exist are dropped first.
        // Sorting by ordinal makes the result independent of the order in which the file system
        // lists files, and with it the choice between equally good faces.
        return [.. folders.Where(Directory.Exists).Distinct()
            .SelectMany(folder => Directory.EnumerateFiles(folder, "*", everywhere))
            .Where(static path => Path.GetExtension(path).ToLowerInvariant() is ".ttf" or ".otf" or ".ttc")
            .Distinct().Order(StringComparer.Ordinal)];
    }
}
