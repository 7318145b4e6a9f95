using System.Numerics;
using System.Runtime.InteropServices;
using Engine.Running;
using SkiaSharp;

namespace Engine.Drawing;

/// <summary>
/// All spheres as they are turned now, side by side on one image: a frame hands the graphics card one new image at most,
/// however many of them roll.
/// </summary>
internal sealed class SpherePage
{
    private const int Margin = 3;

    private static readonly PerRun<SpherePage> current = new(static () => new SpherePage());

    private readonly List<SphereRenderer> spheres = [];
    private readonly Dictionary<Texture, SpherePicture> pictures = [];
    private uint[] pixels = [];
    private SKImage image;
    private int side, frame;
    private Matrix3x2 view;

    /// <summary>Where a sphere is on the page and on the surface, and how it was drawn there.</summary>
    public readonly record struct Cell(int Index, Vector2 Corner, Vector2 Center, float Radius, Quaternion Turn);

    public static SpherePage Current => current.Value;

    public void Add(SphereRenderer sphere) => spheres.Add(sphere);
    public void Remove(SphereRenderer sphere) => spheres.Remove(sphere);

    public void Draw(SphereRenderer sphere, Painter painter)
    {
        if (frame != Time.Frame || view != painter.View) Render(painter.View);
        Cell cell = sphere.Cell;
        painter.DrawPixels(image, new SKRect(cell.Index * side, 0, (cell.Index + 1) * side, side), cell.Corner, sphere.Color);
    }

    private void Render(in Matrix3x2 view)
    {
        (frame, this.view) = (Time.Frame, view);
        bool isStale = MakeRoom();
        for (int i = 0; i < spheres.Count; i++)
        {
            SphereRenderer sphere = spheres[i];
            (Vector2 place, float radius) = Place(sphere);
            Vector2 corner = new(MathF.Floor(place.X - side / 2f), MathF.Floor(place.Y - side / 2f));
            Cell cell = new(i, corner, place - corner, radius, sphere.Transform.Rotation), old = sphere.Cell;
            sphere.Cell = cell;
            if (image != null && cell == old with { Corner = corner }) continue;
            PictureFor(sphere.Picture, radius).Wrap(pixels.AsSpan(i * side), spheres.Count * side, side, cell);
            isStale = true;
        }
        if (!isStale) return;
        image?.Dispose();
        SKImageInfo form = new(spheres.Count * side, side, SKColorType.Bgra8888, SKAlphaType.Premul);
        image = SKImage.FromPixelCopy(form, MemoryMarshal.AsBytes(pixels.AsSpan(0, form.Width * form.Height)));
    }

    /// <summary>Fits the page to the number of spheres and to the largest. Answers whether all have to be drawn anew.</summary>
    private bool MakeRoom()
    {
        float largest = 0;
        foreach (SphereRenderer sphere in spheres) largest = MathF.Max(largest, Place(sphere).Radius);
        int needed = (int)MathF.Ceiling(2 * largest) + Margin;
        if (needed == side && image != null && image.Width == spheres.Count * side) return false;
        side = needed;
        if (pixels.Length < spheres.Count * side * side) pixels = new uint[spheres.Count * side * side];
        image?.Dispose();
        image = null;
        return true;
    }

    private (Vector2 Place, float Radius) Place(SphereRenderer sphere)
    {
        Vector3 position = sphere.Transform.Position;
        float scale = MathF.Sqrt(MathF.Abs(view.GetDeterminant())) * MathF.Abs(sphere.Transform.LossyScale.X);
        return (Vector2.Transform(new(position.X, position.Y), view), sphere.Radius * scale);
    }

    private SpherePicture PictureFor(Texture texture, float radius)
    {
        if (pictures.TryGetValue(texture, out SpherePicture picture) && picture.Fits(radius)) return picture;
        return pictures[texture] = new(texture, radius);
    }
}
