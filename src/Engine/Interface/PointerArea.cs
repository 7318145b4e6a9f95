using Engine.Drawing;

namespace Engine.Interface;

/// <summary>Shows nothing but takes presses.</summary>
public sealed class PointerArea : Graphic
{
    protected internal override void Draw(Painter painter)
    {
    }
}
