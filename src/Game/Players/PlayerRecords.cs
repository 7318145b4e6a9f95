namespace Game.Players;

/// <summary>What the player data tells about the player but others know. They set these when they start.</summary>
public static class PlayerRecords
{
    private sealed class Sources
    {
        public Func<string, string, string> GetStringProperty = static (_, defaultValue) => defaultValue;
    }

    private static readonly PerRun<Sources> sources = new(static () => new Sources());

    /// <summary>Gives a property that analytics knows of the player, by name, or the default.</summary>
    public static Func<string, string, string> GetStringProperty
    {
        get => sources.Value.GetStringProperty;
        set => sources.Value.GetStringProperty = value;
    }
}
