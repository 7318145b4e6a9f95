namespace Engine.Drawing;

/// <summary>A sheet of interface that <see cref="FrameRenderer"/> draws.</summary>
internal interface ICanvasRenderer
{
    /// <summary>The camera that shows it, or null to lie over all of them.</summary>
    Camera Camera { get; }

    /// <summary>Canvases of the same camera are drawn from the lowest to the highest.</summary>
    int SortingOrder { get; }

    /// <summary>Whether nothing of what lies below can be seen, so that it need not be drawn.</summary>
    bool HidesAllBelow { get; }

    /// <summary>Draws everything. The painter stands in the camera's world, or in screen units from the bottom left.</summary>
    void Draw(Painter painter);
}
