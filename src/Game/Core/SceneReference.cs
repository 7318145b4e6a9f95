using Engine.Scenes;

namespace Game.Core;

/// <summary>Names a scene in content.</summary>
[Fields]
public sealed class SceneReference
{
    [Field] private string scenePath;

    private Scene scene;

    public string ScenePath => scenePath;
    public bool IsValid => !string.IsNullOrEmpty(scenePath);

    /// <summary>The scene while it is loaded, else nothing.</summary>
    public Scene Scene => scene is { IsValid: true } ? scene : scene = IsValid ? SceneManager.Find(scenePath) : null;

    public bool Refers(Scene other) => other != null && other == Scene;

    public static implicit operator string(SceneReference reference) => reference.scenePath;
}
