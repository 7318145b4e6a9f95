using System.Collections;
using Engine.Scenes;
using Game.App.Content;

namespace Game.App;

/// <summary>Loads a scene in place of the others, or beside them.</summary>
public sealed class LoadSceneOperation : LoadOperation
{
    [Field] private SceneIdentifier scene;
    [Field] private bool additive;
    [Field] private bool replaceCurrent;
    [Field] private float waitBeforeUnload;
    /// <summary>Loads nothing if another way has already led there.</summary>
    [Field] private bool keepIfThere;
    /// <summary>Leads to the install scene instead if new content waits there.</summary>
    [Field(Optional = true)] private ContentUpdateCheckOperation contentCheck;

    protected override IEnumerator LoadInternalEnumerator()
    {
        if (keepIfThere && SceneManager.ActiveScene.Name == scene.Name) yield break;
        if (contentCheck != null && contentCheck.TryLeadToInstall()) yield break;
        Scene former = SceneManager.ActiveScene;
        yield return SceneManager.Load(scene.Name, additive ? SceneMode.Additive : SceneMode.Single);
        if (!replaceCurrent) yield break;
        yield return new WaitSeconds(waitBeforeUnload);
        if (former.IsLoaded) yield return SceneManager.Unload(former);
    }
}
