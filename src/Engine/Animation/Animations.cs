using Engine.Running;

namespace Engine.Animation;

/// <summary>The animation phase of a frame: after updates and routines, before late updates.</summary>
[StartHooks]
internal static class Animations
{
    [BeforeFirstScene]
    private static void Join() => FramePhases.Animation.Join(Advance);

    private static void Advance()
    {
        Tweens.Advance();
    }
}
