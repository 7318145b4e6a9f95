using Engine.Animation;
using Engine.Interface;
using Game.Levels;
using Game.Players;

namespace Game.Map.Cities;

/// <summary>Covers the tour from the first city that the player has yet to reach.</summary>
public sealed class FogOfWarController : Behaviour
{
    [Field] private UIRect fogOfWar;
    /// <summary>How far behind a gate its ragged edge meets its even part. That is the fog's own place.</summary>
    [Field] private float edgeWidth = 600;
    [Field] private float fogClearingDuration = 1;
    [Field] private SagaMapEventDelegate sagaMapEventDelegate;
    [Field] private TourLayoutVariable visibleTourLayout;
    [Field] private PlayerData playerData;

    private IReadOnlyList<LevelLauncherData> levelLaunchers = [];
    private float mapWidth;
    private Tween clearing;

    public bool IsAnimating => clearing is { IsPlaying: true };

    /// <summary>Blows the fog away from the city that has just been reached, as far as the next.</summary>
    public void FirstCityLevelReached()
    {
        if (!fogOfWar.SceneObject.IsActive) return;
        int reached = playerData.MaximumUnlockedLevel.Value;
        clearing = fogOfWar.SlideToX(StartBeyond(reached) + edgeWidth, fogClearingDuration).WithEase(Ease.CubicIn).OnComplete(() => Cover(reached));
    }

    public void SkipUnlockAnimation()
    {
        if (IsAnimating) clearing.Complete();
    }

    protected override void Initialize()
    {
        fogOfWar.MovesByWholePixels = true; // or a seam would open between its two parts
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
        float start = StartBeyond(reached);
        fogOfWar.SceneObject.SetActive(start < mapWidth);
        fogOfWar.AnchoredPosition = new(start + edgeWidth, 0);
        fogOfWar.Width = mapWidth - start;
    }

    /// <summary>Where the fog begins once a level is reached: at the strip's end if no city of it is left.</summary>
    private float StartBeyond(int reached)
    {
        int firstLocked = WorldLayoutService.Instance.WorldLayoutData.GetFirstLevelLockedCity(reached, visibleTourLayout.Value);
        LevelLauncherData gate = levelLaunchers.FirstOrDefault(slot => slot.LevelSettings.LevelNumber == firstLocked);
        return gate == null ? mapWidth : gate == levelLaunchers[0] ? 0 : gate.Position.X;
    }
}
