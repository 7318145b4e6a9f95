namespace Game.Levels;

/// <summary>The table and the balls of a level, as templates.</summary>
public sealed record LevelLayout(SceneObject Table, IReadOnlyList<SceneObject> Balls);
