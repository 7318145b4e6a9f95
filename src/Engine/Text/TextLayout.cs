/*
 * Lays out a text block with RichTextKit and keeps the result as glyph batches, pictures and
 * character boxes, which Draw paints without laying out again. Update calls Arrange, which fills
 * lines and places, and then turns these run by run into the kept form. Both lists are scratch
 * space shared by the layouts of a thread, so ArrangedSize, Fits and LeftOf speak of the latest
 * Arrange on it. The library measures downwards while boxes have y up, hence the changes of sign.
 */
using System.Numerics;
using Engine.Drawing;
using SkiaSharp;
using Topten.RichTextKit;
using Lines = Topten.RichTextKit.TextBlock;

namespace Engine.Text;

/// <summary>A text block's lines, turned into glyphs, pictures and character places that can be drawn as they are.</summary>
internal sealed class TextLayout : IDisposable
{
    private const string PictureMark = "\uFFFC";
    /// <summary>Height of a picture and how far it reaches below the baseline, as shares of the font size.</summary>
    private const float PictureHeight = 1.15f, PictureDrop = 0.22f;
    /// <summary>
    /// Automatic sizing tries sizes in steps of this many units above MinSize.
    /// </summary>
    private const float SizeStep = 0.5f;

    /// <summary>
    /// One set per thread, so threads can lay out at the same time. An initialiser would run on one
    /// thread only, which is why Arrange creates them on demand.
    /// </summary>
    [ThreadStatic] private static Lines lines;
    [ThreadStatic] private static List<LinePlace> places;
    [ThreadStatic] private static List<Markup.Span> spans;

    /// <summary>
    /// Each blob holds native memory that belongs to this layout until Clear frees it.
    /// </summary>
    private readonly List<Glyphs> glyphs = [];
    private readonly List<Picture> pictures = [];

    /// <summary>Glyphs of one colour; null stands for the text's own.</summary>
    private readonly record struct Glyphs(SKTextBlob Blob, Color? Color);
    private readonly record struct Picture(Sprite Sprite, Rectangle Place);

    public Vector2 Size { get; private set; }
    public float FontSize { get; private set; }
    public int LineCount { get; private set; }
    public Rectangle[] Characters { get; private set; } = [];

    private static Vector2 ArrangedSize => new(lines.MeasuredWidth, places.Count == 0 ? 0 : places[^1].Bottom);

    /// <summary>
    /// Overwrites the thread's scratch space but no layout's kept glyphs, so a block can be
    /// measured between two drawings.
    /// </summary>
    public static Vector2 Measure(TextBlock block, float maxWidth)
    {
        Arrange(block, block.Size, maxWidth);
        return ArrangedSize;
    }

    public void Update(TextBlock block)
    {
        Clear();
        Rectangle box = block.Box;
        // A box without width sets no limit, or nothing could stand on a line.
        float width = block.Wrap && box.Width > 0 ? box.Width : float.PositiveInfinity;
        FontSize = block.AutoSize ? block.MaxSize : block.Size;
        Arrange(block, FontSize, width);
        // The search leaves its last trial in lines, which need not be the size it chose, so the
        // text is arranged once more.
        if (block.AutoSize && !Fits(block.Box)) Arrange(block, FontSize = SmallerSize(block, width), width);
        Size = ArrangedSize;
        LineCount = lines.Lines.Count;
        // Counted in code points, not chars: a character outside the basic plane takes one place,
        // and so does a picture.
        Characters = new Rectangle[lines.Length];

        // Negative when the text is too tall. With a box height of 100 and a text of 120, Middle
        // moves the top up by 10, so that it spills over equally on both sides.
        float spare = box.Height - Size.Y;
        float top = box.Top - (block.Vertical switch { VerticalAlignment.Top => 0, VerticalAlignment.Middle => spare / 2, _ => spare });
        using GlyphWriter writer = new(glyphs);
        for (int i = 0; i < LineCount; i++)
        {
            TextLine line = lines.Lines[i];
            Vector2 origin = new(LeftOf(line, box, block), top);
            foreach (FontRun run in line.Runs) Take(run, places[i], origin, writer);
        }
        // The last batch is still open after the loop; without this its glyphs would be lost.
        writer.Finish();
    }

    public void Draw(Painter painter, Color color, Color tint)
    {
        // The given colour already contains the tint, as TextBlock.Draw multiplies it in; a tag's
        // colour doesn't yet. Pictures follow the glyphs and so cover them where they overlap.
        foreach (Glyphs part in glyphs) painter.DrawGlyphs(part.Blob, part.Color is { } own ? own * tint : color);
        foreach (Picture picture in pictures) painter.DrawSprite(picture.Sprite, picture.Place, tint);
    }

    public void Dispose() => Clear();

    private void Clear()
    {
        foreach (Glyphs part in glyphs) part.Blob.Dispose();
        glyphs.Clear();
        pictures.Clear();
    }

    private void Take(FontRun run, LinePlace line, Vector2 origin, GlyphWriter writer)
    {
        float baseline = origin.Y - line.BaseLine;
        // Whitespace gets its boxes too, although trailing whitespace isn't drawn below.
        for (int i = run.Start; i < run.End; i++)
        {
            float start = run.GetXCoordOfCodePointIndex(i), end = run.GetXCoordOfCodePointIndex(i + 1);
            // In a run from right to left a character ends to the left of its start, so the edges
            // are sorted.
            Characters[i] = Rectangle.FromEdges(
                origin.X + MathF.Min(start, end), origin.Y - line.Bottom, origin.X + MathF.Max(start, end), origin.Y - line.Top);
        }
        // At font size 40 a picture is 46 high and starts 8.8 below the baseline. Glyph positions
        // already contain the library's own line offset and baseline; the shift takes these out
        // and puts in the baseline from LinePlace, negated because glyphs have y down.
        RunStyle style = (RunStyle)run.Style;
        if (style.Picture != null)
            pictures.Add(new(style.Picture, new(
                origin.X + run.XCoord, baseline - style.FontSize * PictureDrop, style.PictureWidth, style.FontSize * PictureHeight)));
        else if (run.RunKind != FontRunKind.TrailingWhitespace)
            writer.Add(run, style, new(origin.X, -baseline - run.Line.YCoord - run.Line.BaseLine));
    }

    /// <summary>
    /// Measures what is visible of a line, without its trailing whitespace, and gives the x that
    /// its runs' coordinates are added to.
    /// </summary>
    private static float LeftOf(TextLine line, Rectangle box, TextBlock block)
    {
        float start = float.PositiveInfinity, end = float.NegativeInfinity;
        foreach (FontRun run in line.Runs)
        {
            if (run.RunKind == FontRunKind.TrailingWhitespace) continue;
            start = MathF.Min(start, run.XCoord);
            end = MathF.Max(end, run.XCoord + run.Width);
        }
        // A line with nothing but whitespace has left the bounds at infinity; it counts as having
        // no width.
        if (start > end) start = end = 0;
        // The spacing behind the last character is no part of the visible width. With a box of
        // 200, runs from 0 to 105 and a spacing of 5, 100 is spare and centred text moves by 50.
        float spare = box.Width - (end - start - block.LaidOutLetterSpacing);
        return box.Left - start + block.Horizontal switch
        {
            HorizontalAlignment.Center => spare / 2,
            HorizontalAlignment.Right => spare,
            HorizontalAlignment.Start when lines.FontRuns[0].Direction == TextDirection.RTL => spare,
            _ => 0,
        };
    }

    /// <summary>The largest size that fits, for a text that is too large at its greatest.</summary>
    private static float SmallerSize(TextBlock block, float width)
    {
        // Bisects over step numbers: from 18 to 72 tooLarge starts at 109 and the first trial is
        // step 54, size 45. Step 0 is taken without a trial, so MinSize is the answer even when it
        // doesn't fit either.
        int fits = 0, tooLarge = (int)((block.MaxSize - block.MinSize) / SizeStep) + 1;
        while (tooLarge - fits > 1)
        {
            int middle = (fits + tooLarge) / 2;
            Arrange(block, block.MinSize + middle * SizeStep, width);
            if (Fits(block.Box)) fits = middle;
            else tooLarge = middle;
        }
        return block.MinSize + fits * SizeStep;
    }

    /// <summary>
    /// Wrapping can squeeze a text into the box by splitting a word, so that counts as not fitting.
    /// </summary>
    private static bool Fits(Rectangle box) => ArrangedSize is var size && size.X <= box.Width && size.Y <= box.Height && !BreaksWords();

    private static bool BreaksWords()
    {
        const int firstWithoutSpaces = 0x2E80;
        for (int i = 1; i < lines.Lines.Count; i++)
        {
            // The last code point of the line before. If it is a letter or digit, the break fell
            // inside a word; after a space or hyphen it didn't. Scripts from the limit upwards may
            // break between any two characters and are let through, and below it the cast to char
            // loses nothing.
            int before = lines.CodePoints[lines.Lines[i].Start - 1];
            if (before < firstWithoutSpaces && char.IsLetterOrDigit((char)before)) return true;
        }
        return false;
    }

    /// <summary>Breaks a block's text into <see cref="lines"/>, which serve until the next call.</summary>
    private static void Arrange(TextBlock block, float fontSize, float maxWidth)
    {
        // The library aligns left throughout, because LeftOf does the aligning afterwards.
        lines ??= new() { FontMapper = TypefaceMapper.Instance, Alignment = TextAlignment.Left };
        places ??= [];
        spans ??= [];
        Font font = block.Font != null ? block.Font : Font.Default;
        lines.Clear();
        lines.MaxWidth = float.IsPositiveInfinity(maxWidth) ? null : maxWidth;
        // Tags are read again for each trial size, as shares follow fontSize. A plain size in a
        // tag stays the same at all of them.
        if (block.ReadsTags && block.Text.Contains('<')) Markup.Read(block.Text, block.Weight, block.Italic, fontSize, spans);
        else
        {
            spans.Clear();
            spans.Add(new(block.Text, block.Weight, block.Italic, fontSize, null, null));
        }
        foreach (Markup.Span span in spans)
        {
            Sprite picture = span.Picture == null ? null : Pictures.GetInline(span.Picture);
            // A picture is laid out as a single placeholder character, so it wraps and takes a
            // character box like a letter.
            string text = picture != null ? PictureMark : block.UpperCase ? span.Text.ToUpperInvariant() : span.Text;
            lines.AddText(text, StyleFor(block, font, span, picture));
        }
        // Has to be set before Layout, during which the library asks for typefaces for characters
        // the font lacks.
        FallbackFonts.Current = font;
        lines.Layout();
        places.Clear();
        // Each line starts at the bottom of the one before, with heights from LinePlace instead of
        // the library's.
        foreach (TextLine line in lines.Lines) places.Add(LinePlace.Below(places.Count == 0 ? 0 : places[^1].Bottom, line));
    }

    private static RunStyle StyleFor(TextBlock block, Font font, Markup.Span span, Sprite picture)
    {
        float width = 0, spacing = block.LaidOutLetterSpacing;
        if (picture != null)
        {
            // Keeps the picture's proportions: at size 40 a sprite of 64 by 32 becomes 46 high and
            // 92 wide.
            width = span.Size * PictureHeight * picture.Rect.Width / picture.Rect.Height;
            using SKFont mark = font.TypefaceFor(span.Weight, span.Italic).ToFont(span.Size);
            // Letter spacing widens the placeholder to the picture's width. If its own glyph
            // measures 30 and the picture 92, 62 is added.
            spacing += width - mark.MeasureText(PictureMark);
        }
        return new()
        {
            Font = font,
            FontSize = span.Size,
            FontWeight = span.Weight,
            FontItalic = span.Italic,
            LineHeight = block.LineSpacing,
            LetterSpacing = spacing,
            Color = span.Color,
            Picture = picture,
            PictureWidth = width,
        };
    }

    /// <summary>Collects glyphs and closes a batch wherever the colour changes.</summary>
    private sealed class GlyphWriter(List<Glyphs> target) : IDisposable
    {
        private readonly SKTextBlobBuilder builder = new();
        private Color? color;
        private bool isEmpty = true;

        public void Add(FontRun run, RunStyle style, Vector2 shift)
        {
            if (run.Glyphs.Length == 0) return;
            // A batch has one colour, so the open one is closed before the new colour is noted. On
            // the first call nothing is open and Finish does nothing.
            if (style.Color != color) Finish();
            color = style.Color;
            isEmpty = false;
            using SKFont font = run.Typeface.ToFont(style.FontSize);
            // Subpixel places without hinting keep glyphs where the layout put them instead of
            // pulling them to whole pixels.
            font.Subpixel = true;
            font.Hinting = SKFontHinting.None;
            font.Edging = SKFontEdging.Antialias;
            SKPoint[] places = new SKPoint[run.Glyphs.Length];
            for (int i = 0; i < places.Length; i++) places[i] = run.GlyphPositions[i] + new SKPoint(shift.X, shift.Y);
            builder.AddPositionedRun(run.Glyphs.AsSpan(), font, places);
        }

        public void Finish()
        {
            // Build also empties the builder, which can then collect the next batch.
            if (!isEmpty) target.Add(new(builder.Build(), color));
            isEmpty = true;
        }

        /// <summary>
        /// Frees the builder alone; the finished blobs live on in the layout's list.
        /// </summary>
        public void Dispose() => builder.Dispose();
    }
}
