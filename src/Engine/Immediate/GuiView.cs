using System.Numerics;
using Engine.Drawing;
using Engine.Hosting;
using Engine.Interface;
using Engine.Objects;

namespace Engine.Immediate;

/// <summary>
/// A full-screen element for tools, whose controls are calls instead of objects. <see cref="OnGui"/> runs once for each thing that the user does, and
/// once more in every frame for the picture. It counts from the top left, with y down.
/// </summary>
public abstract class GuiView : Graphic, IPointerDown, IDrag, IPointerUp
{
    /// <summary>One unit of a view is a pixel of a 1280×720 window.</summary>
    private const float Scale = 1.5f;

    [Field] private GuiSkin skin;

    private readonly Queue<GuiEvent> events = [];
    private readonly Gui gui = new();
    private Vector2 lastPosition;

    protected abstract void OnGui(Gui gui);

    protected override void Update()
    {
        foreach (InputEvent input in Input.Input.Events)
            if (input.Kind is InputKind.KeyDown or InputKind.Text) events.Enqueue(new(GuiEventKind.Typing, Key: input.Key, Text: input.Text));
        events.Enqueue(new(GuiEventKind.Repaint));
        while (events.TryDequeue(out GuiEvent next))
        {
            gui.BeginPass(next, skin, UIRect.Size / Scale);
            OnGui(gui);
        }
    }

    protected internal override void Draw(Painter painter)
    {
        Rectangle place = UIRect.Rect;
        painter.Matrix = Matrix3x2.CreateScale(Scale) * Matrix3x2.CreateTranslation(place.Left, place.Top) * painter.Matrix;
        gui.Picture.Draw(painter);
    }

    protected override void Teardown() => gui.Picture.Dispose();

    void IPointerDown.OnPointerDown(PointerEvent pointer) => Take(GuiEventKind.PointerDown, pointer);
    void IDrag.OnDrag(PointerEvent pointer) => Take(GuiEventKind.PointerDrag, pointer);
    void IPointerUp.OnPointerUp(PointerEvent pointer) => Take(GuiEventKind.PointerUp, pointer);

    private void Take(GuiEventKind kind, PointerEvent pointer)
    {
        Vector2 position = new Vector2(pointer.Position.X, Screen.Height - pointer.Position.Y) / Scale;
        events.Enqueue(new(kind, position, position - lastPosition));
        lastPosition = position;
    }
}
