using Game.Tests.Road;

/// <summary>The runtime calls this, by its name, before the Main of a program whose DOTNET_STARTUP_HOOKS names this assembly.</summary>
internal static class StartupHook
{
    public static void Initialize() => Stowaway.Board();
}
