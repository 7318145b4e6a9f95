using System.Numerics;
using Engine.Drawing;
using Engine.Hosting;

namespace Engine.Immediate;

/// <summary>The controls of a <see cref="GuiView"/>. Each is known by its place; the first that wants an event uses it up.</summary>
public sealed class Gui
{
    private const float ThumbWidth = 10;

    private GuiSkin skin;
    private Rectangle? pressed;
    private GuiEditing editing, finished;

    public GuiEvent Event { get; private set; }
    public Vector2 Size { get; private set; }
    /// <summary>Colours the backgrounds that follow.</summary>
    public Color Tint { get; set; }

    internal GuiPicture Picture { get; } = new();

    /// <summary>Keeps the event from all that follows in this pass.</summary>
    public void UseEvent() => Event = Event with { Kind = GuiEventKind.Used };

    public void Box(Rectangle place, string text = "", string style = "box")
    {
        if (Event.Kind == GuiEventKind.Repaint) Picture.AddBox(place, text, skin[style], Tint);
    }

    public void Line(Vector2 from, Vector2 to, Color color)
    {
        if (Event.Kind == GuiEventKind.Repaint) Picture.AddLine(from, to, color);
    }

    /// <returns>Whether it was clicked.</returns>
    public bool Button(Rectangle place, string text, string style = "button")
    {
        Box(place, text, style);
        return Follow(place) == GuiEventKind.PointerUp && place.Contains(Event.Position);
    }

    /// <summary>Buttons of equal height, one below the other.</summary>
    /// <returns>The one that was clicked, or else <paramref name="selected"/>.</returns>
    public int SelectionGrid(Rectangle place, int selected, IReadOnlyList<string> items, string style = "button")
    {
        float height = place.Height / items.Count;
        for (int i = 0; i < items.Count; i++)
            if (Button(place with { Y = place.Y + i * height, Height = height }, items[i], style)) selected = i;
        return selected;
    }

    /// <returns>The value under the pointer while it is held, or else <paramref name="value"/>.</returns>
    public double Slider(Rectangle place, double value, double left, double right)
    {
        float way = place.Width - ThumbWidth;
        if (Follow(place) != null) value = double.Lerp(left, right, Math.Clamp((Event.Position.X - place.X - ThumbWidth / 2) / way, 0, 1));
        float share = right == left ? 0 : (float)Math.Clamp((value - left) / (right - left), 0, 1);
        Box(place with { Y = place.Y + place.Height / 3, Height = place.Height / 3 }, style: "slider");
        Box(place with { X = place.X + share * way, Width = ThumbWidth }, style: "thumb");
        return value;
    }

    /// <summary>A click begins to edit; Enter or a press elsewhere ends it.</summary>
    /// <returns>What was typed when editing has just ended, or else <paramref name="text"/>.</returns>
    public string TextField(Rectangle place, string text)
    {
        if (Follow(place) == GuiEventKind.PointerDown) editing ??= new(place, text);
        Box(place, editing?.Place == place ? editing.WithCaret : text, "text field");
        return finished?.Place == place ? finished.Changed ?? text : text;
    }

    internal void BeginPass(GuiEvent next, GuiSkin skin, Vector2 size)
    {
        (Event, this.skin, Size, Tint, finished) = (next, skin, size, Color.White, null);
        if (next.Kind == GuiEventKind.Repaint) Picture.Clear();
        if (next.Kind == GuiEventKind.PointerDown) pressed = null;
        if (editing == null) return;
        if (next.Key == Key.Enter || next.Kind == GuiEventKind.PointerDown && !editing.Place.Contains(next.Position)) (finished, editing) = (editing, null);
        else if (next.Kind == GuiEventKind.Typing) editing.Type(next);
    }

    /// <summary>Takes the events of a press that began in a place, and tells which this one is.</summary>
    private GuiEventKind? Follow(Rectangle place)
    {
        GuiEventKind kind = Event.Kind;
        if (kind == GuiEventKind.PointerDown && place.Contains(Event.Position)) pressed = place;
        if (pressed != place || kind is not (GuiEventKind.PointerDown or GuiEventKind.PointerDrag or GuiEventKind.PointerUp)) return null;
        UseEvent();
        return kind;
    }
}
