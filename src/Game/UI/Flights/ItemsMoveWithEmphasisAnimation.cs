using System.Numerics;
using Engine.Animation;
using Engine.Interface;
using Game.Core;

namespace Game.UI.Flights;

/// <summary>
/// Flies pictures, one after the other, from a start over a scattered point between to an end, such as coins to the
/// wallet. An invalid set-up flies nothing and ends at once, so that whatever waits for the flight goes on.
/// </summary>
public sealed class ItemsMoveWithEmphasisAnimation : InterfaceBehaviour
{
    [Field(Optional = true)] private ItemMoveWithEmphasis itemPrefab;
    /// <summary>How much faster than their curves both legs are flown.</summary>
    [Field] private float animationSpeedMultiplier = 1;
    [Field(Optional = true)] private UIRect startPosition;
    [Field(Optional = true)] private UIRect midPosition;
    /// <summary>Where the point between lies if no <see cref="midPosition"/> is set.</summary>
    [Field] private Vector3 midPositionOffsetRelativeToStartPosition = Vector3.One;
    [Field(Optional = true)] private UIRect endPosition;
    [Field] private Vector2 startPositionRandomRadius;
    [Field] private Vector2 midPositionRandomRadius;
    // The movement curves' last keys give each leg its time; opacity runs over 0 to 1 of it.
    [Field] private Curve firstPartMovementCurve;
    [Field] private Curve firstPartOpacityCurve;
    [Field] private Curve secondPartMovementCurve;
    [Field] private Curve secondPartOpacityCurve;
    [Field] private float delayBetweenItems = 0.1f;

    private ItemMoveWithEmphasis[] items = [];
    private Action onFinished, onItemDeparture, onItemArrival;
    private int itemAnimationsCompleted;
    private bool animating;

    public ItemMoveWithEmphasis ItemPrefab { get => itemPrefab; set => itemPrefab = value; }
    public UIRect StartPosition { get => startPosition; set => startPosition = value; }
    public UIRect MidPosition { get => midPosition; set => midPosition = value; }
    public UIRect EndPosition { get => endPosition; set => endPosition = value; }

    /// <summary>The way from the start to the point between.</summary>
    public Vector3 MidPositionOffsetRelativeToStartPosition
    {
        get => midPosition != null ? midPosition.Position - startPosition.Position : midPositionOffsetRelativeToStartPosition;
        set => midPositionOffsetRelativeToStartPosition = value;
    }

    public float AnimationSpeedMultiplier => animationSpeedMultiplier;
    public Vector2 StartPositionRandomRadius => startPositionRandomRadius;
    public Vector2 MidPositionRandomRadius => midPositionRandomRadius;
    public Curve FirstPartMovementCurve => firstPartMovementCurve;
    public Curve FirstPartOpacityCurve => firstPartOpacityCurve;
    public Curve SecondPartMovementCurve => secondPartMovementCurve;
    public Curve SecondPartOpacityCurve => secondPartOpacityCurve;

    /// <summary>Starts a flight, unless one is under way.</summary>
    /// <param name="numberOfItems">How many items fly.</param>
    /// <param name="onFinished">Called after the last arrival.</param>
    /// <param name="onItemDeparture">Called as each item leaves.</param>
    /// <param name="onItemArrival">Called as each item has arrived.</param>
    public void StartAnimation(int numberOfItems, Action onFinished = null, Action onItemDeparture = null, Action onItemArrival = null)
    {
        if (animating) return;
        if (numberOfItems < 1 || !IsValid)
        {
            onFinished?.Invoke();
            return;
        }
        animating = true;
        itemAnimationsCompleted = 0;
        (this.onFinished, this.onItemDeparture, this.onItemArrival) = (onFinished, onItemDeparture, onItemArrival);
        items = new ItemMoveWithEmphasis[numberOfItems];
        for (int i = 0; i < items.Length; i++)
        {
            ItemMoveWithEmphasis item = Instantiate(itemPrefab, startPosition.Position, Quaternion.Identity, Transform);
            item.ParentAnimation = this;
            item.Delay = i * delayBetweenItems;
            item.OnDeparture += OnItemDeparted;
            item.OnArrival += OnItemArrived;
            items[i] = item;
        }
    }

    /// <summary>Ends a running flight where it is.</summary>
    public void StopAnimation(bool callOnFinished)
    {
        if (!animating) return;
        Clear();
        if (callOnFinished) onFinished?.Invoke();
    }

    private bool IsValid =>
        itemPrefab != null && startPosition != null && endPosition != null
        && midPositionRandomRadius is { X: > 0, Y: > 0 }
        && firstPartMovementCurve is { Count: 2 } && secondPartMovementCurve is { Count: 2 }
        && IsValidOpacity(firstPartOpacityCurve) && IsValidOpacity(secondPartOpacityCurve);

    private static bool IsValidOpacity(Curve curve) => curve is { Count: 2 } && curve.Keys[0].Time.IsNearly(0) && curve.End.IsNearly(1);

    private void OnItemDeparted() => onItemDeparture?.Invoke();

    private void OnItemArrived()
    {
        onItemArrival?.Invoke();
        if (++itemAnimationsCompleted < items.Length || !animating) return;
        Clear();
        onFinished?.Invoke();
    }

    /// <summary>The items live on until the end of the frame, but nobody hears of them any more.</summary>
    private void Clear()
    {
        foreach (ItemMoveWithEmphasis item in items)
        {
            item.OnDeparture -= OnItemDeparted;
            item.OnArrival -= OnItemArrived;
            Destroy(item.SceneObject);
        }
        animating = false;
    }
}
