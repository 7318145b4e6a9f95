using Engine.Interface;
using Game.States;

namespace Game.UI.Placement;

/// <summary>Keeps the canvas of a screen above those of the states that were open before.</summary>
public sealed class CanvasOrderHandler : Behaviour, IOnStateHandleOrderChanged
{
    /// <summary>The first one here or below unless set.</summary>
    [Field(Optional = true)] private Canvas canvas;

    public void OnOrderChanged(int order)
    {
        if (canvas == null) canvas = GetComponentInChildren<Canvas>(true);
        if (canvas != null) canvas.SortingOrder = order;
    }
}
