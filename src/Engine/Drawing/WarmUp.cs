using System.Reflection;
using Engine.Content;
using Engine.Text;

namespace Engine.Drawing;

/// <summary>
/// Gets the types of content and the libraries behind pictures, texts and saved progress going on other threads, while the program still opens its window and
/// reads its content. Without it the first frame would wait for them.
/// </summary>
public static class WarmUp
{
    private static Task readingDrawings;

    /// <param name="assemblies">Whose types content is going to name.</param>
    public static void Begin(params Assembly[] assemblies)
    {
        foreach (Assembly assembly in assemblies.Append(typeof(WarmUp).Assembly)) Task.Run(() => TypeRegistry.WarmUp(assembly));
        readingDrawings = Task.CompletedTask;
        Task.Run(static () =>
        {
            using VectorDrawing drawing = new("", VectorDrawing.Placeholder);
            Raster.Draw(drawing.Picture, 9, 9, 0).Dispose();
        });
        Task.Run(static () =>
        {
            using TextBlock text = new() { Text = "<b>A</b>", Font = Font.Default };
            text.Measure();
        });
        Task.Run(SavedForm.WarmUp);
    }

    /// <summary>Has a drawing read on another thread, so that the screen that first shows it need not wait.</summary>
    internal static void Read(VectorDrawing drawing) => readingDrawings = readingDrawings?.ContinueWith(_ => drawing.Picture, TaskScheduler.Default);
}
