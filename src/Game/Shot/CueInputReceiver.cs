/*
 * Passes pointer events on this object straight to the cue: drags go through whatever the setting,
 * while presses and releases do so only with sendTapEvent on, so the cue may get a drag without a
 * press before it.
 */
using Engine.Interface;

namespace Game.Shot;

/// <summary>The invisible surface over the table whose presses and drags aim the cue.</summary>
public sealed class CueInputReceiver : Behaviour, IPointerDown, IPointerUp, IBeginDrag, IDrag, IEndDrag
{
    [Field] private Cue cue;
    [Field] private bool sendTapEvent = true;

    public void OnPointerDown(PointerEvent pointer)
    {
        if (sendTapEvent) cue.OnPointerDown(pointer);
    }

    public void OnPointerUp(PointerEvent pointer)
    {
        if (sendTapEvent) cue.OnPointerUp(pointer);
    }

    public void OnBeginDrag(PointerEvent pointer) => cue.OnBeginDrag(pointer);
    public void OnDrag(PointerEvent pointer) => cue.OnDrag(pointer);
    public void OnEndDrag(PointerEvent pointer) => cue.OnEndDrag(pointer);
}
