namespace Game.Map;

/// <summary>Tells how far the map has come with a tour that it builds.</summary>
public sealed class SagaMapEventDelegate : DataAsset
{
    /// <summary>Raised with the places of all levels of the tour, and the width of its strip.</summary>
    public event Action<IReadOnlyList<LevelLauncherData>, float> OnLevelLaunchersInitializedEvent;
    public event Action OnMapLoadedEvent;

    public void LevelLaunchersInitialized(IReadOnlyList<LevelLauncherData> levelLaunchers, float mapWidth) =>
        OnLevelLaunchersInitializedEvent?.Invoke(levelLaunchers, mapWidth);

    public void MapLoaded() => Guard.CallEach(OnMapLoadedEvent);
}

/// <summary>Keeps its object hidden until the map has loaded.</summary>
public sealed class SagaMapLoadedEnabler : Behaviour
{
    [Field] private SagaMapEventDelegate eventDelegate;

    protected override void Initialize()
    {
        eventDelegate.OnMapLoadedEvent += Show;
        Life.AtEnd(() => eventDelegate.OnMapLoadedEvent -= Show);
        SceneObject.SetActive(false);
    }

    private void Show() => SceneObject.SetActive(true);
}
