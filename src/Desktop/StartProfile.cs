using System.Runtime;

namespace Desktop;

/// <summary>Has the runtime note which code this start had to compile, and compile on another thread what the last one did.</summary>
internal static class StartProfile
{
    public static void Begin()
    {
        try
        {
            ProfileOptimization.SetProfileRoot(Directory.CreateDirectory(DesktopHost.OwnFolder("Cache")).FullName);
            ProfileOptimization.StartProfile("start.profile");
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            // The game only starts a little later.
        }
    }
}
