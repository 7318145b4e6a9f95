/*
 * Moves each graphic's render tint from its present colour to a target over time. Start puts at
 * most one fade per graphic in a shared list, and Continue advances the whole list by one time
 * step per call.
 */
using Engine.Drawing;
using Engine.Running;

namespace Engine.Interface;

/// <summary>The render tints that are on their way to another colour.</summary>
internal static class TintFade
{
    private struct Fade
    {
        public Graphic Graphic;
        public Color From, To;
        public float Passed, Duration;
        public bool IgnoresTimeScale;
    }

    private static readonly PerRun<List<Fade>> fades = new(static () => []);

    public static void Start(Graphic graphic, Color target, float seconds, bool ignoresTimeScale)
    {
        // An earlier fade of this graphic is dropped, so the new one sets out from whatever tint
        // that one had reached.
        fades.Value.RemoveAll(fade => ReferenceEquals(fade.Graphic, graphic));
        if (seconds <= 0) graphic.RenderTint = target;
        else if (graphic.RenderTint != target)
            fades.Value.Add(new() { Graphic = graphic, From = graphic.RenderTint, To = target, Duration = seconds, IgnoresTimeScale = ignoresTimeScale });
    }

    public static void Continue()
    {
        List<Fade> all = fades.Value;
        // Runs backwards because RemoveAt shifts only entries already handled.
        for (int i = all.Count - 1; i >= 0; i--)
        {
            Fade fade = all[i];
            fade.Passed += fade.IgnoresTimeScale ? Time.RealDelta : Time.Delta;
            if (fade.Graphic != null) fade.Graphic.RenderTint = Color.Lerp(fade.From, fade.To, fade.Passed / fade.Duration);
            // Fade is a struct, so the advanced copy has to be written back.
            if (fade.Graphic == null || fade.Passed >= fade.Duration) all.RemoveAt(i);
            else all[i] = fade;
        }
    }
}
