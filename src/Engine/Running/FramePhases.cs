using SkiaSharp;

namespace Engine.Running;

/// <summary>The moments of a frame at which the engine's larger parts do their work.</summary>
internal static class FramePhases
{
    private static readonly PerRun<Action<SKCanvas>> draw = new();

    public static readonly Phase Input = new();
    public static readonly Phase Animation = new();
    public static readonly Phase Layout = new();

    public static void SetDraw(Action<SKCanvas> action) => draw.Value = action;

    public static void Draw(SKCanvas canvas)
    {
        try
        {
            draw.Value?.Invoke(canvas);
        }
        catch (Exception fault)
        {
            Log.Exception(fault);
        }
    }

    /// <summary>Calls its parts in the order in which they joined.</summary>
    public sealed class Phase
    {
        private readonly PerRun<List<Action>> parts = new(static () => []);

        public void Join(Action part) => parts.Value.Add(part);

        public void Call()
        {
            List<Action> all = parts.Value;
            for (int i = 0; i < all.Count; i++) Guard.Call(all[i]);
        }
    }
}
