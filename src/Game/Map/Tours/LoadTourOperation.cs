using System.Collections;
using Engine.Content;
using Game.App;
using Game.App.Content;
using Game.Core;
using Game.Levels;

namespace Game.Map.Tours;

/// <summary>
/// Has the templates of one tour ready, downloading them if need be. As a step it loads the tour that the player is on.
/// A tour that cannot be loaded leaves the one before in place.
/// </summary>
public sealed class LoadTourOperation : LoadOperation
{
    /// <summary>Seconds after which a newer edition of a tour has to wait for the next time.</summary>
    private const float Patience = 6;

    [Field] private TourVariable currentTour;
    [Field] private TourLayoutVariable currentTourLayout;

    private List<ContentLoad<SceneObject>> loadedSlices = [];
    private (TourLayout Layout, object Edition) loaded;
    private Routine loading = Routine.Finished;

    public bool IsLoaded(TourLayout layout) => loaded == (layout, ContentFiles.Edition);

    /// <summary>Steps of a routine after which the tour <see cref="IsLoaded"/>, or cannot be for now.</summary>
    public IEnumerator Load(TourLayout layout)
    {
        while (!loading.IsDone) yield return loading;
        if (!IsLoaded(layout)) yield return loading = CoroutineSurrogate.StartCoroutine(Fetch(layout));
    }

    /// <summary>The template of a slice of the loaded tour; null if it is missing.</summary>
    public SceneObject GetSlice(int index) => loadedSlices[index].Result;

    public void UnloadTour()
    {
        foreach (ContentLoad<SceneObject> slice in loadedSlices) ContentLoader.Release(slice.Key);
        (loadedSlices, loaded) = ([], default);
    }

    protected override IEnumerator LoadInternalEnumerator()
    {
        if (currentTourLayout.Value != null) yield return Load(currentTourLayout.Value);
        else Log.Error("LoadTourOperation :: LoadInternalEnumerator :: Failed to find the current tour layout by the identifier ");
    }

    private IEnumerator Fetch(TourLayout layout)
    {
        string tag = layout.TourLabel;
        Task<bool> download = KVAddressables.DownloadDependenciesAsync(tag);
        float limit = Time.Now + Patience;
        while (!download.IsCompleted && Time.Now < limit) yield return null;
        if (download is not { IsCompleted: true, Result: true } && !KVAddressables.KeyExists($"{tag}_0")) // one that is here already is shown as it was
        {
            yield return download;
            if (!download.Result) yield break;
        }

        ContentLoad<Tour> info = ContentLoader.Load<Tour>($"{tag}_Info");
        yield return info;
        if (!info.Succeeded) yield break;

        List<ContentLoad<SceneObject>> slices = [];
        for (int i = 0; i < info.Result.NumberOfSlices; i++)
        {
            slices.Add(ContentLoader.Load<SceneObject>($"{tag}_{i}"));
            yield return slices[i];
            if (!slices[i].Succeeded) Log.Error($"Slice not found: {slices[i].Key}");
        }
        UnloadTour();
        (loadedSlices, loaded) = (slices, (layout, ContentFiles.Edition));
        currentTour.Value = info.Result;
    }
}
