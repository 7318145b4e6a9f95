using Engine.Interface;

namespace Game.UI.Lists;

/// <summary>Shows, within the groove that it stands in, which part of a tall list is in view.</summary>
public sealed class ScrollThumb : InterfaceBehaviour
{
    [Field] private ScrollView view;

    protected override void LateUpdate()
    {
        float share = Math.Min(1, view.Viewport.Height / view.Content.Height);
        float bottom = Math.Clamp(view.NormalizedPosition.Y, 0, 1) * (1 - share);
        UIRect.AnchorMin = new(0, bottom);
        UIRect.AnchorMax = new(1, bottom + share);
    }
}
