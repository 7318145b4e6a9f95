using System.Numerics;
using Engine.Animation;
using Engine.Interface;
using Game.Levels;
using Game.Map.Scrolling;

namespace Game.Map;

/// <summary>Whether something is in view, or lies before or behind it.</summary>
public enum RelativePosition { Current = 0, Previous = 1, Next = 2 }

/// <summary>Marks the level that the player is at. A launcher is told that the pin has left before the next is told that it has landed.</summary>
public sealed class SagaMapPlayerPin : InterfaceBehaviour
{
    [Field] private Animator animator;
    [Field] private UIRect pinImage;
    /// <summary>What drives off with a tour's vehicle.</summary>
    [Field] private UIRect passenger;
    [Field] private TourLayoutVariable currentTourLayout, visibleTourLayout;
    [Field] private SagaMapScrollRect scrollRect;

    public Animator Animator => animator;

    /// <summary>Where its tip is on the strip.</summary>
    public Vector2 Position => UIRect.AnchoredPosition;

    /// <summary>Whether it is over the button that leads to the next tour, or on its way there.</summary>
    public bool IsHoveringNextTourLauncher { get; set; }

    /// <summary>The launcher that it stands on, or null.</summary>
    public LevelLauncher CurrentLevelLauncher { get; private set; }

    public void PositionAt(LevelLauncher target)
    {
        IsHoveringNextTourLauncher = false;
        SetCurrentLevelLauncher(target);
        UIRect.AnchoredPosition = target.PlayerPinPlaceholder;
    }

    /// <param name="target">Null to stand nowhere.</param>
    public void SetCurrentLevelLauncher(LevelLauncher target)
    {
        if (target == CurrentLevelLauncher) return;
        if (CurrentLevelLauncher != null) CurrentLevelLauncher.OnPlayerPinLeft();
        CurrentLevelLauncher = target;
        if (target != null) target.OnPlayerPinLanded();
    }

    public void LeaveCurrentLevelLauncher() => SetCurrentLevelLauncher(null);

    public void PlayFloatingLoopAnimation() => animator.Play("PlayerSagaMapPinFloating");

    public void PlayHideAnimation() => animator.Play("PlayerSagaMapPinHidden");

    public RelativePosition GetPositionRelativeToVisibleTour()
    {
        if (currentTourLayout.Value == visibleTourLayout.Value) return RelativePosition.Current;
        WorldLayoutData world = WorldLayoutService.Instance.WorldLayoutData;
        return world.GetTourId(currentTourLayout.Value) < world.GetTourId(visibleTourLayout.Value) ? RelativePosition.Previous : RelativePosition.Next;
    }

    /// <param name="margin">How far beyond the view's edges it still counts as inside.</param>
    public RelativePosition GetPositionRelativeToView(float margin = 0) => GetPositionRelativeToVisibleTour() switch
    {
        RelativePosition.Current when Position.X < scrollRect.ViewLeft - margin => RelativePosition.Previous,
        RelativePosition.Current when Position.X > scrollRect.ViewRight + margin => RelativePosition.Next,
        RelativePosition side => side,
    };

    /// <summary>Brings a pin that is far away, or on another tour, to just outside the view.</summary>
    public void PrepareForJumpSequence()
    {
        UIRect.AnchoredPosition = GetPositionRelativeToView(pinImage.Width) switch
        {
            RelativePosition.Previous => new(scrollRect.ViewLeft - pinImage.Width, 0),
            RelativePosition.Next => new(scrollRect.ViewRight + pinImage.Width, 0),
            _ => Position,
        };
        PlayFloatingLoopAnimation();
    }

    /// <summary>Lets it be seen to move with a vehicle until it <see cref="Alight"/>s.</summary>
    public void Board(Transform vehicle) => passenger.SetParent(vehicle);

    public void Alight()
    {
        passenger.SetParent(Transform, false);
        passenger.AnchoredPosition = Vector2.Zero;
    }
}
