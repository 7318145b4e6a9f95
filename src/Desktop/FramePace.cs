using static SDL.SDL3;

namespace Desktop;

/// <summary>Keeps frames apart. The display does so itself where it can; this holds back the rest just above its rate.</summary>
internal sealed class FramePace
{
    private ulong next;

    public void Wait(double refreshRate)
    {
        ulong now = SDL_GetTicksNS();
        if (now < next) SDL_DelayNS(next - now);
        next = Math.Max(now, next) + (ulong)(1e9 / (refreshRate * 1.05));
    }
}
