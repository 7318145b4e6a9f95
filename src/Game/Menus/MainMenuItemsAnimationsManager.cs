using System.Numerics;
using Engine.Animation;
using Engine.Interface;

namespace Game.Menus;

/// <summary>Slides the map's controls off the screen and back while the player travels to another tour.</summary>
public sealed class MainMenuItemsAnimationsManager : Behaviour
{
    private static readonly PerRun<List<MainMenuMovableItem>> mainMenuMovableItems = new(static () => []);

    [Field] private float menuItemsMoveOffset = 500;
    [Field] private float menuItemsMoveTime = 0.4f;
    /// <summary>The share of the clouds' time that passes before the slide.</summary>
    [Field] private float menuItemsMoveDelay = 0.25f;

    public enum Directions { In, Out }

    public static void AddMainMenuMovableItem(MainMenuMovableItem item)
    {
        if (!mainMenuMovableItems.Value.Contains(item)) mainMenuMovableItems.Value.Add(item);
    }

    public static void RemoveMainMenuMovableItem(MainMenuMovableItem item) => mainMenuMovableItems.Value.Remove(item);

    public void PlayOutAnimation(float cloudsAnimationTime) => Play(Directions.Out, menuItemsMoveOffset, cloudsAnimationTime);
    public void PlayInAnimation(float cloudsAnimationTime) => Play(Directions.In, -menuItemsMoveOffset, cloudsAnimationTime);

    protected override void Teardown() => mainMenuMovableItems.Value.Clear();

    private void Play(Directions direction, float distance, float cloudsAnimationTime)
    {
        foreach (MainMenuMovableItem item in mainMenuMovableItems.Value)
            item.PlayAnimationMoveInOut(distance, menuItemsMoveTime, direction, menuItemsMoveDelay * cloudsAnimationTime);
    }
}

/// <summary>A control of the map that makes way for a journey.</summary>
public sealed class MainMenuMovableItem : InterfaceBehaviour
{
    /// <summary>The way out: (1, 0) is to the right, (0, -1) downwards.</summary>
    [Field] private Vector2 offscreenPositionDeltaFactor;
    /// <summary>What moves, if not the item itself.</summary>
    [Field(Optional = true)] private UIRect rectTransform;

    public event Action<MainMenuItemsAnimationsManager.Directions> OnStartEvent;
    public event Action<MainMenuItemsAnimationsManager.Directions> OnCompleteEvent;

    /// <summary>Moves on from wherever it stands now.</summary>
    public void PlayAnimationMoveInOut(float offscreenPositionDelta, float animTime, MainMenuItemsAnimationsManager.Directions direction, float animDelay)
    {
        UIRect moved = rectTransform != null ? rectTransform : UIRect;
        moved.SlideTo(moved.AnchoredPosition + offscreenPositionDeltaFactor * offscreenPositionDelta, animTime)
            .WithDelay(animDelay).WithEase(Ease.ExpoIn).OwnedBy(this)
            .OnStart(() => OnStartEvent?.Invoke(direction))
            .OnComplete(() => OnCompleteEvent?.Invoke(direction));
    }

    protected override void Initialize() => MainMenuItemsAnimationsManager.AddMainMenuMovableItem(this);
    protected override void Teardown() => MainMenuItemsAnimationsManager.RemoveMainMenuMovableItem(this);
}
