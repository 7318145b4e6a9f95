namespace Engine.Interface;

/// <summary>The room an element asks for along one axis.</summary>
/// <param name="Least">What it cannot do without.</param>
/// <param name="Preferred">What it takes if there is enough.</param>
/// <param name="Flexible">Its share of what is then left.</param>
public readonly record struct Extent(float Least, float Preferred, float Flexible = 0)
{
    public static Extent Max(Extent a, Extent b) =>
        new(Math.Max(a.Least, b.Least), Math.Max(a.Preferred, b.Preferred), Math.Max(a.Flexible, b.Flexible));
}
