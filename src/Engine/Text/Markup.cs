/*
 * Splits a tagged text into spans of one look each for the layout. Read looks for pairs of angle
 * brackets and hands what lies between them to Apply, which changes the running State or reports
 * that it knows no such tag. Text before a known tag is added with the look from before it, while
 * a line break or picture takes the look after it.
 */
using System.Globalization;
using Engine.Drawing;

namespace Engine.Text;

/// <summary>
/// Reads the tags of a text: b, i, color, size, br and sprite. Whatever is no tag known here stays in the text.
/// </summary>
internal static class Markup
{
    /// <summary>A stretch of text that looks the same throughout, or one picture.</summary>
    public readonly record struct Span(string Text, int Weight, bool Italic, float Size, Color? Color, string Picture);

    private struct State
    {
        /// <summary>
        /// Counts instead of flags, so that in nested tags the inner closing tag leaves the outer
        /// one in force.
        /// </summary>
        public int Bold, Italic;
        /// <summary>
        /// The last entry is in force; a closing tag uncovers the one before.
        /// </summary>
        public List<float> Sizes;
        public List<Color> Colors;
    }

    /// <summary>Splits a text. Sizes in it may be plain or a share ("120%") of <paramref name="size"/>.</summary>
    public static void Read(string text, int weight, bool italic, float size, List<Span> spans)
    {
        spans.Clear();
        State state = new() { Sizes = [], Colors = [] };
        // start is the first character not yet added to a span, searched the place from which the
        // next bracket is sought. They part when a bracket turns out to open no tag.
        int start = 0, searched = 0;
        while (searched < text.Length)
        {
            int open = text.IndexOf('<', searched);
            int close = open < 0 ? -1 : text.IndexOf('>', open);
            if (close < 0) break;
            // Copying the struct would still share its lists, and Apply changes those in place, so
            // they are copied one by one.
            State before = state;
            before.Sizes = [.. state.Sizes];
            before.Colors = [.. state.Colors];
            searched = close + 1;
            if (!Apply(text.AsSpan(open + 1, close - open - 1), size, ref state, out string inserted, out string picture))
            {
                // Goes on right behind the bracket, not behind the closing one, since a real tag
                // may start in between. In "a<<b>x" the tag "<b" is unknown, then "b" is found and
                // "a<" is added as text.
                searched = open + 1;
                continue;
            }
            Add(text[start..open], null, before);
            if (inserted != null || picture != null) Add(inserted ?? "", picture, state);
            start = searched;
        }
        Add(text[start..], null, state);

        void Add(string part, string picture, State look)
        {
            if (part.Length == 0 && picture == null) return;
            // Bold raises the weight to at least 700 but never lowers it: 900 stays 900.
            spans.Add(new(
                part, look.Bold > 0 ? Math.Max(weight, 700) : weight, italic || look.Italic > 0,
                look.Sizes.Count > 0 ? look.Sizes[^1] : size, look.Colors.Count > 0 ? look.Colors[^1] : null, picture));
        }
    }

    /// <summary>
    /// A false result leaves state as it was, and Read then keeps the tag as text. Names must match
    /// exactly, so "B" is no tag.
    /// </summary>
    private static bool Apply(ReadOnlySpan<char> tag, float size, ref State state, out string inserted, out string picture)
    {
        inserted = null;
        picture = null;
        int equals = tag.IndexOf('=');
        ReadOnlySpan<char> name = equals < 0 ? tag : tag[..equals];
        ReadOnlySpan<char> value = equals < 0 ? default : tag[(equals + 1)..].Trim(" \"'");
        switch (name)
        {
            case "b": state.Bold++; return true;
            case "/b": state.Bold--; return true;
            case "i": state.Italic++; return true;
            case "/i": state.Italic--; return true;
            case "br" or "br/" or "br /": inserted = "\n"; return true;
            case "size" when TryReadSize(value, size, out float read): state.Sizes.Add(read); return true;
            case "/size": DropLast(state.Sizes); return true;
            case "color" when TryReadColor(value, out Color color): state.Colors.Add(color); return true;
            case "/color": DropLast(state.Colors); return true;
            // With the tag sprite name="coin"/ the first trim leaves coin"/ and this one coin.
            // Without a value the tag stays text.
            case "sprite index" or "sprite name" or "sprite": picture = value.TrimEnd("/ \"").ToString(); return picture.Length > 0;
            default: return false;
        }
    }

    private static void DropLast<T>(List<T> open)
    {
        // A closing tag with nothing open vanishes from the text and changes nothing.
        if (open.Count > 0) open.RemoveAt(open.Count - 1);
    }

    private static bool TryReadSize(ReadOnlySpan<char> text, float size, out float read)
    {
        bool share = text.EndsWith("%");
        if (!float.TryParse(share ? text[..^1] : text, CultureInfo.InvariantCulture, out read)) return false;
        // A share refers to the size given to Read, not to an enclosing tag: 120% of 36 is 43.2,
        // even inside another size tag.
        if (share) read *= size / 100;
        return read > 0;
    }

    private static bool TryReadColor(ReadOnlySpan<char> text, out Color color)
    {
        string code = text switch
        {
            "white" => "#FFFFFF",
            "black" => "#000000",
            "red" => "#FF0000",
            "green" => "#00FF00",
            "blue" => "#0000FF",
            "yellow" => "#FFEB04",
            "orange" => "#FFA500",
            "purple" => "#A020F0",
            "grey" or "gray" => "#808080",
            _ => text.ToString(),
        };
        return Color.TryParse(code, out color);
    }
}
