namespace Game.Core;

public static class FloatExtensions
{
    /// <summary>Whether two numbers are equal but for what arithmetic leaves behind.</summary>
    public static bool IsNearly(this float a, float b) =>
        MathF.Abs(a - b) < MathF.Max(1e-6f * MathF.Max(MathF.Abs(a), MathF.Abs(b)), 8 * float.Epsilon);
}
