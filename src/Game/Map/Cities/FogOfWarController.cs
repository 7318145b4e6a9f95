using Engine.Animation;
using Engine.Interface;
using Game.Levels;
using Game.Players;

namespace Game.Map.Cities;

/// <summary>Covers the tour from the first city that the player has yet to reach.</summary>
public sealed class FogOfWarController : Behaviour
{
    [Field] private UIRect fogOfWar;
    [Field] private float fogClearingDuration = 1;
    [Field] private SagaMapEventDelegate sagaMapEventDelegate;
    [Field] private TourLayoutVariable visibleTourLayout;
    [Field] private PlayerData playerData;

    private IReadOnlyList<LevelLauncherData> levelLaunchers = [];
    private float mapWidth;
    private Tween clearing;

    public bool IsAnimating => clearing is { IsPlaying: true };

    /// <summary>Blows the fog away from the city that has just been reached.</summary>
    public void FirstCityLevelReached()
    {
        if (!fogOfWar.SceneObject.IsActive) return;
        fogOfWar.MovesByWholePixels = true; // or a seam would open between its two parts
        clearing = fogOfWar.SlideToX(mapWidth, fogClearingDuration).WithEase(Ease.CubicIn).OnComplete(() => Cover(playerData.MaximumUnlockedLevel.Value));
    }

    public void SkipUnlockAnimation()
    {
        if (IsAnimating) clearing.Complete();
    }

    protected override void Initialize()
    {
        sagaMapEventDelegate.OnLevelLaunchersInitializedEvent += OnLevelLaunchersInitialized;
        Life.AtEnd(() => sagaMapEventDelegate.OnLevelLaunchersInitializedEvent -= OnLevelLaunchersInitialized);
    }

    /// <summary>A level whose unlocking has still to be shown does not count as reached.</summary>
    private void OnLevelLaunchersInitialized(IReadOnlyList<LevelLauncherData> slots, float width)
    {
        (levelLaunchers, mapWidth) = (slots, width);
        int reached = playerData.MaximumUnlockedLevel.Value;
        Cover(reached == playerData.UnlockingLevel.Value ? reached - 1 : reached);
    }

    private void Cover(int reached)
    {
        int firstLocked = WorldLayoutService.Instance.WorldLayoutData.GetFirstLevelLockedCity(reached, visibleTourLayout.Value);
        LevelLauncherData gate = levelLaunchers.FirstOrDefault(slot => slot.LevelSettings.LevelNumber == firstLocked);
        fogOfWar.SceneObject.SetActive(gate != null);
        if (gate == null) return;
        float start = gate == levelLaunchers[0] ? 0 : gate.Position.X;
        fogOfWar.MovesByWholePixels = false;
        fogOfWar.AnchoredPosition = new(start, 0);
        fogOfWar.Width = mapWidth - start;
    }
}
