using Engine.Drawing;
using Engine.Interface;
using Game.Levels;

namespace Game.Map.Cities;

/// <summary>The stretch of the strip that belongs to a city.</summary>
public sealed class CityBounds : InterfaceBehaviour
{
    [Field] private CityLayout cityLayout;

    public CityLayout CityLayout => cityLayout;

    /// <summary>The share of the view's width that it covers; less than nothing the further outside it lies.</summary>
    public float GetViewportOccupation(Rectangle view)
    {
        float left = UIRect.TransformPoint(new(UIRect.Rect.Min, 0)).X;
        return (Math.Min(view.Right, left + UIRect.Width) - Math.Max(view.Left, left)) / view.Width;
    }
}
