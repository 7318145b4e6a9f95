using System.Collections;

namespace Game.App.Content;

/// <summary>Something that may hold up the way to another scene.</summary>
public interface ISceneBreak
{
    /// <summary>Ends when the way is free. What it shows may stay.</summary>
    IEnumerator Play();

    /// <summary>The scene is about to change.</summary>
    void Hide();
}
