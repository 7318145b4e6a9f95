using System.Numerics;
using Game.Levels;

namespace Game.Map;

/// <summary>The place of a level on the tour that is shown.</summary>
public sealed class LevelLauncherData(LevelSettings levelSettings, Vector2 position)
{
    public LevelSettings LevelSettings => levelSettings;

    /// <summary>From the middle of the strip's left end.</summary>
    public Vector2 Position => position;

    /// <summary>What stands there while the place is near the view; otherwise null.</summary>
    public LevelLauncher LevelLauncher { get; set; }
}
