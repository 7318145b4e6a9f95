/*
 * Turns a pointer's place along the handle's parent into a number and shows that number through
 * anchors. Presses and drags go through Follow to NormalizedValue and Value; Set limits the
 * number, has ShowValue move fill and handle, and only then raises ValueChanged.
 */
using System.Numerics;
using Engine.Objects;
using Engine.Running;

namespace Engine.Interface;

/// <summary>A control whose handle is dragged along its length to choose a number.</summary>
public class Slider : Selectable, IPotentialDrag, IDrag
{
    [Field(Optional = true)] private UIRect fill;
    [Field(Optional = true)] private UIRect handle;
    [Field] private Axis direction;
    [Field] private float minimum;
    [Field] private float maximum = 1;
    [Field] private bool wholeNumbers;
    [Field] private float value;

    /// <summary>Raised with the new value after every change.</summary>
    public event Action<float> ValueChanged;

    public float Minimum
    {
        get => minimum;
        set
        {
            minimum = value;
            Value = this.value;
            // Set returns early when the value itself stays the same, yet its share of the new
            // range differs: 5 lies at 0.5 of 0 to 10, but at 0 of 5 to 10.
            ShowValue();
        }
    }

    public float Maximum
    {
        get => maximum;
        set
        {
            maximum = value;
            Value = this.value;
            ShowValue();
        }
    }

    public bool WholeNumbers
    {
        get => wholeNumbers;
        set
        {
            wholeNumbers = value;
            Value = this.value;
        }
    }

    public float Value
    {
        get => value;
        set => Set(value, true);
    }

    /// <summary>The value's place between the minimum and the maximum, from 0 to 1.</summary>
    public float NormalizedValue
    {
        get => maximum > minimum ? (value - minimum) / (maximum - minimum) : 0;
        set => Value = minimum + (maximum - minimum) * value;
    }

    public void SetWithoutEvent(float value) => Set(value, false);

    /// <summary>
    /// A press alone already moves the handle to the pointer.
    /// </summary>
    public void OnPotentialDrag(PointerEvent pointer) => Follow(pointer);
    public void OnDrag(PointerEvent pointer) => Follow(pointer);

    internal override void Connect()
    {
        base.Connect();
        ShowValue();
    }

    private void Follow(PointerEvent pointer)
    {
        if (!IsUsable) return;
        // The handle's parent is the way it can go.
        UIRect way = handle != null && handle.Above != null ? handle.Above : UIRect;
        if (!way.TryGetLocalPoint(pointer.Position, pointer.PressCamera, out Vector2 point)) return;
        float length = way.Size[(int)direction];
        // On a way 200 long that starts at -100, a point at 50 gives 150 / 200 = 0.75. A pointer
        // beyond either end holds the value there.
        if (length > 0) NormalizedValue = Math.Clamp((point - way.Rect.Min)[(int)direction] / length, 0, 1);
    }

    private void Set(float wanted, bool raise)
    {
        // Math.Clamp throws if its upper bound is the smaller one, so a maximum below the minimum
        // pins the value to the minimum.
        wanted = Math.Clamp(wanted, minimum, Math.Max(minimum, maximum));
        if (wholeNumbers) wanted = MathF.Round(wanted);
        if (wanted == value) return;
        value = wanted;
        ShowValue();
        if (raise) Guard.CallEach(ValueChanged, value);
    }

    private void ShowValue()
    {
        int i = (int)direction;
        float share = NormalizedValue;
        if (fill != null)
        {
            Vector2 anchor = fill.AnchorMax;
            // The fill's lower anchor is left alone, so it grows from there.
            anchor[i] = share;
            fill.AnchorMax = anchor;
        }
        if (handle == null) return;
        (Vector2 min, Vector2 max) = (handle.AnchorMin, handle.AnchorMax);
        // Both anchors meet in one point, which places the handle at that share of its parent's
        // length.
        min[i] = max[i] = share;
        (handle.AnchorMin, handle.AnchorMax) = (min, max);
    }
}
