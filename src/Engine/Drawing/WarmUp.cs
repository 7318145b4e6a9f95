using Engine.Text;

namespace Engine.Drawing;

/// <summary>
/// Gets the libraries behind pictures and texts going on other threads, while the program still opens its window and
/// reads its content. Without it the first frame would wait for them.
/// </summary>
public static class WarmUp
{
    public static void Begin()
    {
        Task.Run(static () =>
        {
            using VectorDrawing drawing = new("<svg xmlns='http://www.w3.org/2000/svg' width=\"9\" height=\"9\"><g transform='scale(1)'><path d='M0 0H9z' fill='#123456'/><rect width='5' height='5' rx='2'/></g></svg>"u8.ToArray());
            Raster.Draw(drawing.Picture, 9, 9, 0).Dispose();
        });
        Task.Run(static () =>
        {
            using TextBlock text = new() { Text = "<b>A</b>", Font = Font.Default };
            text.Measure();
        });
    }
}
