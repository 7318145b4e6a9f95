/*
 * Before the first scene, hooks input, canvas fitting, events, tint fades and layout into the
 * frame's phases.
 */
using Engine.Running;

namespace Engine.Interface;

/// <summary>Gives the interface its moments in the frame.</summary>
[StartHooks]
internal static class InterfaceStart
{
    [BeforeFirstScene]
    private static void Join()
    {
        FramePhases.Input.Join(Input.Input.Take);
        FramePhases.Input.Join(Canvas.FitAll);
        FramePhases.Input.Join(EventSystem.Process);
        FramePhases.Animation.Join(TintFade.Continue);
        FramePhases.Layout.Join(Layout.Run);
        // Inverted because CancelPresses acts on true: losing focus cancels presses, gaining it
        // does nothing.
        Application.Focused += static isFocused => CancelPresses(!isFocused);
        Application.Paused += CancelPresses;
    }

    private static void CancelPresses(bool isPointerLost)
    {
        if (isPointerLost) EventSystem.CancelAll();
    }
}
