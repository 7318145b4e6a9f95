using System.Diagnostics;
using System.Numerics;
using System.Runtime.Loader;
using Engine.Drawing;
using Engine.Running;
using Game.States;

namespace Game.Tests.Road;

/// <summary>
/// A <see cref="Wayfarer"/> inside the real program, brought there by the <see cref="StartupHook"/>. It has xdotool move the
/// display's mouse, and tells on the standard output what it does and what the player has.
/// </summary>
/// <remarks>
/// The environment says at which level it rests (ROAD_RESTS_AT), which buttons it presses first (ROAD_ERRAND), and how many
/// times as fast the game's time runs (ROAD_HASTE).
/// </remarks>
internal static class Stowaway
{
    public const string Prefix = "Road: ";

    public static void Board()
    {
        string folder = Path.GetDirectoryName(typeof(Stowaway).Assembly.Location);
        AssemblyLoadContext.Default.Resolving += (context, wanted) =>
            Path.Combine(folder, wanted.Name + ".dll") is var file && File.Exists(file) ? context.LoadFromAssemblyPath(file) : null;
        new Thread(static () =>
        {
            while (MainThread.IsCurrent) Thread.Sleep(1); // every thread counts as it until the game runs
            MainThread.Post(Watch);
            MainThread.Post(Play);
        })
        { IsBackground = true }.Start();
    }

    private static async void Watch()
    {
        float haste = LongRun.Number("ROAD_HASTE") ?? 1;
        for (string told = null; ; await Task.Yield())
        {
            if (Time.Scale == 1) Time.Scale = haste;
            if (!Standing.IsKnown) continue;
            string standing = Standing.Now.ToString();
            if (standing != told) Say(StateIdentifiers.GameplayState.IsOpen ? "has at a table" : "has", told = standing);
        }
    }

    private static async void Play()
    {
        Wayfarer wayfarer = new(Environment.ProcessId) { RestsAt = LongRun.Number("ROAD_RESTS_AT") ?? int.MaxValue };
        wayfarer.Send((Environment.GetEnvironmentVariable("ROAD_ERRAND") ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries));
        for (; !wayfarer.IsResting; await Task.Yield())
        {
            if (wayfarer.Look() is not { } gesture) continue;
            Say("does", gesture.What);
            using Process hand = Process.Start("xdotool", $"search --name \"^One Old Cue$\" {CommandsFor(gesture)}");
            await hand.WaitForExitAsync();
            await Task.Yield(); // the window's events are taken at the beginning of a frame
        }
        Say("rests", $"on the map at level {Wayfarer.Level}");
    }

    private static string CommandsFor(Gesture gesture) =>
        gesture == Gesture.Escape ? "windowfocus key --window 0 Escape"
        : gesture.From == gesture.To ? $"{MoveTo(gesture.From)} click --delay 0 1"
        : $"{MoveTo(gesture.From)} mousedown 1 {MoveTo((gesture.From + gesture.To) / 2)} {MoveTo(gesture.To)} mouseup 1";

    private static string MoveTo(Vector2 place)
    {
        Vector2 pixel = Vector2.Round(Screen.ToPixels(place));
        return $"mousemove --window %1 -- {(int)pixel.X} {(int)pixel.Y}";
    }

    private static void Say(string verb, string what) => Console.WriteLine($"{Prefix}{Environment.TickCount64}\t{verb}\t{what}");
}
