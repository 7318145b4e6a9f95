using Engine.Running;
using SkiaSharp;

namespace Engine.Text;

/// <summary>The fonts installed on this machine.</summary>
public static class DeviceFonts
{
    private static readonly Lazy<string[]> files = new(Find);
    private static readonly Dictionary<int, SKTypeface> matches = [];
    private static readonly PerRun<bool> hasComplained = new();

    /// <summary>Paths of all installed font files, always in the same order.</summary>
    public static IReadOnlyList<string> Files => files.Value;

    /// <summary>Finds an installed typeface that has a character, or null.</summary>
    internal static SKTypeface Match(int character)
    {
        if (character < ' ') return null;
        lock (matches)
        {
            if (!matches.TryGetValue(character, out SKTypeface match))
            {
                foreach (SKTypeface known in matches.Values)
                    if (known != null && Has(known, character)) match = known;
                matches[character] = match ??= Search(character);
            }
            if (match == null && !hasComplained.Value)
            {
                hasComplained.Value = true;
                Log.Warning($"No font on this machine has the character U+{character:X4}. Boxes stand in for it and others like it.");
            }
            return match;
        }
    }

    internal static bool Has(SKTypeface face, int character)
    {
        using SKFont font = face.ToFont();
        return font.ContainsGlyph(character);
    }

    private static SKTypeface Search(int character)
    {
        foreach (string path in Files)
        {
            SKTypeface face = SKTypeface.FromFile(path);
            if (face != null && Has(face, character)) return face;
            face?.Dispose();
        }
        return null;
    }

    private static string[] Find()
    {
        string home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
        string[] folders =
        [
            Environment.GetFolderPath(Environment.SpecialFolder.Fonts),
            "/usr/share/fonts", "/usr/local/share/fonts", Path.Combine(home, ".fonts"), Path.Combine(home, ".local/share/fonts"),
            "/System/Library/Fonts", "/Library/Fonts", Path.Combine(home, "Library/Fonts"),
        ];
        EnumerationOptions everywhere = new() { RecurseSubdirectories = true, IgnoreInaccessible = true };
        return [.. folders.Where(Directory.Exists).Distinct()
            .SelectMany(folder => Directory.EnumerateFiles(folder, "*", everywhere))
            .Where(static path => Path.GetExtension(path).ToLowerInvariant() is ".ttf" or ".otf" or ".ttc")
            .Distinct().Order(StringComparer.Ordinal)];
    }
}
