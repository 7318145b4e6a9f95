/*
 * Records the boxes and lines of a repaint pass, then paints them in the order they were added, so
 * later ones cover earlier ones. Clear has to come before the first add of a pass, since it also
 * makes the text blocks available again. Places arrive with y down and are stored with y up, which
 * puts the view's content below zero.
 */
using System.Numerics;
using Engine.Drawing;
using Engine.Text;

namespace Engine.Immediate;

/// <summary>What the last repaint asked for, until it is drawn. Each text keeps its layout from frame to frame.</summary>
internal sealed class GuiPicture : IDisposable
{
    private const float BorderWidth = 1, LineWidth = 2, SideMargin = 4, SmallestText = 7;

    /// <summary>A box, or without a style a line across <paramref name="Place"/>.</summary>
    private readonly record struct Item(Rectangle Place, Color Color, GuiStyle Style = null, TextBlock Text = null);

    private readonly List<Item> items = [];
    private readonly List<TextBlock> texts = [];
    private readonly Polyline line = new();
    private int usedTexts;

    public void Clear()
    {
        items.Clear();
        usedTexts = 0;
    }

    /// <summary>
    /// The lower edge becomes Y: a place at y 10 with height 20 is stored at y -30.
    /// </summary>
    public void AddBox(Rectangle place, string text, GuiStyle style, Color tint) =>
        items.Add(new(place with { Y = -place.Y - place.Height }, style.Background * tint, style, text == "" ? null : LayOut(text, place.Size, style)));

    /// <summary>
    /// Width and height keep their sign: a line from y 10 to y 30 gets Y -10 and height -20.
    /// </summary>
    public void AddLine(Vector2 from, Vector2 to, Color color) => items.Add(new(new(from.X, -from.Y, to.X - from.X, from.Y - to.Y), color));

    public void Draw(Painter painter)
    {
        foreach (Item item in items)
        {
            if (item.Style != null) DrawBox(painter, item);
            else
            {
                line.Points.Clear();
                line.Points.AddRange(item.Place.Min, item.Place.Max);
                painter.DrawPolyline(line, LineWidth, item.Color);
            }
        }
    }

    public void Dispose()
    {
        texts.ForEach(static text => text.Dispose());
        line.Dispose();
    }

    private static void DrawBox(Painter painter, Item box)
    {
        bool hasBorder = box.Style.Border.A > 0;
        if (hasBorder) painter.DrawRectangle(box.Place, box.Style.Border);
        painter.DrawRectangle(hasBorder ? box.Place.Grown(-BorderWidth) : box.Place, box.Color);
        if (box.Text == null) return;
        Matrix3x2 view = painter.Matrix;
        // Text is laid out relative to the box's own corner, so the matrix moves there and is put
        // back for the next item.
        painter.Matrix = Matrix3x2.CreateTranslation(box.Place.Min) * view;
        painter.DrawText(box.Text, box.Style.TextColor);
        painter.Matrix = view;
    }

    private TextBlock LayOut(string text, Vector2 size, GuiStyle style)
    {
        // Blocks are handed out in call order, and one may have served another style before, so
        // whatever varies between texts is set again below.
        if (usedTexts == texts.Count) texts.Add(new() { Wrap = true, ReadsTags = false, AutoSize = true, MinSize = SmallestText, Weight = 500 });
        TextBlock block = texts[usedTexts++];
        (block.Text, block.Size, block.MaxSize) = (text, style.FontSize, style.FontSize);
        (block.Horizontal, block.Vertical) = (style.Horizontal, style.Vertical);
        // With y up, a lower height brings the top edge down, which leaves a margin above text
        // aligned to the top.
        block.Box = new(SideMargin, 0, size.X - 2 * SideMargin, size.Y - (style.Vertical == VerticalAlignment.Top ? SideMargin : 0));
        return block;
    }
}
