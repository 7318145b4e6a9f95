using System.Runtime.CompilerServices;

namespace Game.Tests;

/// <summary>Saved data as players have it. The files here never change: a new form gets a new file.</summary>
internal static class Samples
{
    public static string PathOf(string name) => Path.Combine(Folder(), name);

    private static string Folder([CallerFilePath] string here = null) => Path.GetDirectoryName(here);
}
