using Engine.Drawing;
using Engine.Interface;
using Game.Levels;

namespace Game.Map.Cities;

/// <summary>The stretch of the strip that belongs to a city.</summary>
public sealed class CityBounds : InterfaceBehaviour
{
    [Field] private CityLayout cityLayout;

    public CityLayout CityLayout => cityLayout;
    public float Left => UIRect.TransformPoint(new(UIRect.Rect.Min, 0)).X;

    /// <summary>The share of the view's width that it covers; less than nothing the further outside it lies.</summary>
    public float GetViewportOccupation(Rectangle view) => (Math.Min(view.Right, Left + UIRect.Width) - Math.Max(view.Left, Left)) / view.Width;
}
