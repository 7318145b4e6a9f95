using Engine.Interface;

namespace Game.UI.Lists;

/// <summary>Hands its drags on to the scroll view around it, for an element that would otherwise keep them to itself.</summary>
public sealed class ScrollRectDragger : Behaviour, IBeginDrag, IDrag, IEndDrag
{
    private ScrollView scrollRect;

    public void OnBeginDrag(PointerEvent pointer)
    {
        if (scrollRect != null) scrollRect.OnBeginDrag(pointer);
    }

    public void OnDrag(PointerEvent pointer)
    {
        if (scrollRect != null) scrollRect.OnDrag(pointer);
    }

    public void OnEndDrag(PointerEvent pointer)
    {
        if (scrollRect != null) scrollRect.OnEndDrag(pointer);
    }

    protected override void Initialize() => scrollRect = GetComponentInParent<ScrollView>();
}
