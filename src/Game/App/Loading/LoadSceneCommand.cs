using Engine.Scenes;
using Game.Variables.Commands;

namespace Game.App.Loading;

/// <summary>Changes to another scene, behind a fade if there is one.</summary>
public sealed class LoadSceneCommand : Command
{
    [Field] private string scene;
    [Field] private FadeCanvas fadeCanvas;
    [Field] private bool shouldFade;

    public override void Execute()
    {
        if (shouldFade && fadeCanvas != null) Instantiate(fadeCanvas).FadeOut(Load);
        else Load();
    }

    private void Load() => SceneManager.Load(scene);
}
