using Engine.Drawing;
using Engine.Immediate;

namespace Game.DebugTools.Offers;

/// <summary>A drop-down list. Letting go anywhere closes it, so no two are ever open.</summary>
public sealed class GUIPopup
{
    private int selectedItemIndex;
    private bool isVisible;

    /// <returns>The index of the chosen item.</returns>
    public int Draw(Gui gui, Rectangle box, IReadOnlyList<string> items, string dropDownStyle, string backgroundStyle, string itemStyle)
    {
        bool wasVisible = isVisible, isLetGo = gui.Event.Kind == GuiEventKind.PointerUp;
        if (isVisible)
        {
            Rectangle list = box with { Y = box.Y + box.Height, Height = box.Height * items.Count };
            gui.Box(list, style: backgroundStyle);
            selectedItemIndex = gui.SelectionGrid(list, selectedItemIndex, items, itemStyle);
        }
        bool isClicked = gui.Button(box, items.ElementAtOrDefault(selectedItemIndex) ?? "", dropDownStyle);
        if (isLetGo) isVisible = isClicked && !wasVisible;
        return selectedItemIndex;
    }
}
