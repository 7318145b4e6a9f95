using System.Reflection;
using Engine.Content;
using Engine.Running;
using Engine.Text;

namespace Engine.Drawing;

/// <summary>
/// Gets the libraries behind pictures, texts and saved progress going on other threads, while the program still opens its window and
/// reads its content. Without it the first frame would wait for them.
/// </summary>
public static class WarmUp
{
    private static Task readingDrawings;

    /// <param name="assemblies">Whose methods with a <see cref="WarmUpAttribute"/> are called.</param>
    public static void Begin(params Assembly[] assemblies)
    {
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
        Task.Run(() => new StartHooks(assemblies).Call<WarmUpAttribute>());
    }

    /// <summary>Gets the types ready that only later screens need. For when the first frame stands.</summary>
    public static void Finish() => Task.Run(TypeRegistry.WarmUp);

    /// <summary>Has a drawing read on another thread, so that the screen that first shows it need not wait.</summary>
    internal static void Read(VectorDrawing drawing) => readingDrawings = readingDrawings?.ContinueWith(_ => drawing.Picture, TaskScheduler.Default);
}
