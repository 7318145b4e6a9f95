using System.Collections;
using Engine.Scenes;
using Game.App.Loading;
using Game.Core;
using Game.Variables.Commands;

namespace Game.App.Content;

/// <summary>Changes to another scene, by way of the install scene if new content waits there.</summary>
public sealed class CheckForContentUpdateAndLoadSceneCommand : Command
{
    [Field] private SceneIdentifier targetScene;
    [Field] private SceneIdentifier contentUpdateScene;
    [Field] private FadeCanvas fadeCanvas;
    [Field] private bool shouldFade;
    [Field] private ContentUpdateCheckOperation contentUpdateCheckOperation;
    [Field(Optional = true)] private ISceneBreak sceneBreak;

    private bool loadingScene;

    public override void Execute()
    {
        if (!loadingScene) CoroutineSurrogate.StartCoroutine(LoadScene());
    }

    private IEnumerator LoadScene()
    {
        loadingScene = true;
        Scene left = SceneManager.ActiveScene;
        try
        {
            if (sceneBreak != null) yield return CoroutineSurrogate.StartCoroutine(sceneBreak.Play()); // on its own, so that its fault ends only itself
            if (left.IsLoaded && shouldFade && fadeCanvas != null) yield return Instantiate(fadeCanvas).FadeOutEnumerator();
            if (!left.IsLoaded) yield break; // another change of scene came first
            bool hasUpdate = contentUpdateCheckOperation != null && contentUpdateCheckOperation.HasPendingUpdates();
            if (sceneBreak != null) Guard.Call(sceneBreak.Hide);
            yield return SceneManager.Load((hasUpdate ? contentUpdateScene : targetScene).Name);
        }
        finally
        {
            loadingScene = false; // whatever went wrong, the way to the scene stays open
        }
    }
}
