/*
 * Turns a drag along one axis into a pull from 0 to 1 for the cue. OnBeginDrag measures where the
 * grip rests and where it is lowest, OnDrag places the grip between the two, and OnEndDrag shoots
 * or calls off before ResetShot puts things back. Separately, ShowCueFrame slides the whole bar
 * between its visible and hidden positions, when a shot starts or ends and when the player changes
 * the bar's place. Grip positions are measured in the world, those of the bar are anchored ones.
 */
using System.Numerics;
using Engine.Animation;
using Engine.Drawing;
using Engine.Interface;
using Game.Analytics.Events;
using Game.Debug;
using Game.Matches;
using Game.Variables.Commands;

namespace Game.Shot;

/// <summary>
/// The power bar. Pulling its grip pulls the cue back, letting go shoots, and pushing the grip home again calls the shot
/// off. It is away while balls roll, and stands where the player wants it.
/// </summary>
[DebuggableClass("Cue Frame")]
public sealed class CueFrame : InterfaceBehaviour, IBeginDrag, IDrag, IEndDrag
{
    [Field] private Color darkColor = new(0.25f, 0.25f, 0.25f);
    [Field] private Color lightStartColor = new(0.5f, 0.5f, 0.5f);
    [Field] private Color lightEndColor = Color.White;
    [Field] private Graphic hitArea;
    [Field] private float slideAnimationTime = 0.7f;
    [Field] private Image background;
    [Field] private UIRect cueVisuals;
    [Field] private Transform lowestCuePosition;
    [Field] private Cue gameCue;
    [Field] private float minimumForceMultiplier = 0.06f;
    [Field] private UIRect cueInputCancelArea;
    [Field] private TableInteractionImplementation tableInteraction;
    [Field] private TableInteractionStep powerBarStep;
    [Field] private ScriptableEvent startedMovingPowerBar;
    [Field] private ScriptableEvent shotUsingPowerBar;
    [Field] private ScriptableEvent cancelShotUsingPowerBar;

    // The pull goes from the grip's rest to its lowest place, both in the world.
    private Vector2 initialPointer, initialCuePosition, minCue;
    /// <summary>
    /// The anchored rest of the grip holds wherever the bar stands, whereas the world positions
    /// above have to be measured again for each use.
    /// </summary>
    private Vector2 initialCueAnchoredPosition, visiblePosition, hiddenPosition;

    private static MatchVariables Match => MatchVariables.Instance;
    private static ShotVariables Shot => ShotVariables.Instance;

    private static PowerBarLocation Location => (PowerBarLocation)Shot.PowerBarLocation.Value;
    private static PowerBarOrientation Orientation => (PowerBarOrientation)Shot.PowerBarOrientation.Value;

    private UIRect Bar => UIRect;

    protected override void Initialize()
    {
        initialCueAnchoredPosition = cueVisuals.AnchoredPosition;
        InitializePosition();
        SetBackground(0);
        Match.OngoingShot.Subscribe(this, OnOngoingShotChanged);
        Shot.PowerBarLocation.Subscribe(this, OnPlaceChanged);
        Shot.PowerBarOrientation.Subscribe(this, OnPlaceChanged);
    }

    [DebuggableAction("Show Frame")]
    public void ShowFrame()
    {
        // Must come first, as ShowCueFrame does nothing while this is false.
        Shot.CanShowCueFrame.Value = true;
        ShowCueFrame(true);
    }

    [DebuggableAction("Hide Frame")]
    public void HideFrame() => ShowCueFrame(false);

    public void OnBeginDrag(PointerEvent pointer)
    {
        Trigger(startedMovingPowerBar);
        Shot.IsDraggingCueFrame.Value = true;
        // Measured anew for each drag, because the bar may have moved to another side or been
        // turned since the last one.
        MeasureGrip();
        initialPointer = ToWorld(pointer.PressPosition, pointer.PressCamera);
        SetBackground(0);
        tableInteraction.QueueWithStep(powerBarStep);
    }

    public void OnDrag(PointerEvent pointer)
    {
        Vector2 moved = ToWorld(pointer.Position, pointer.PressCamera) - initialPointer;
        int axis = Orientation == PowerBarOrientation.Horizontal ? 0 : 1;
        float rest = initialCuePosition[axis], full = minCue[axis];
        // Full pull may lie on either side of the rest, depending on how the bar stands, and
        // Math.Clamp throws when its lower limit is above the upper one.
        float place = Math.Clamp(rest + moved[axis], MathF.Min(rest, full), MathF.Max(rest, full));
        MoveGrip(axis, place);
        // Both differences have the same sign, so the share is never negative: with rest 4, full
        // -6 and the grip at 1.5, it is -2.5 / -10 = 0.25.
        float pull = (place - rest) / (full - rest);
        gameCue.SetSwingForceMultiplier(pull);
        SetBackground(pull);
    }

    public void OnEndDrag(PointerEvent pointer)
    {
        // The grip's position decides, so this must be asked before ResetShot moves it. Swing is
        // reached only if nothing cancels, and its refusal counts as a cancelled shot too.
        bool hasShot = !pointer.IsCancelled && !IsCueTopInCancelArea() && gameCue.Swing();
        Trigger(hasShot ? shotUsingPowerBar : cancelShotUsingPowerBar);
        Shot.IsDraggingCueFrame.Value = false;
        // After a shot the bar goes away showing how strong it was.
        ResetShot(resetBackgroundColor: !hasShot);
    }

    /// <summary>Puts the grip and the cue back to where they rest.</summary>
    public void ResetShot(bool resetBackgroundColor)
    {
        cueVisuals.AnchoredPosition = initialCueAnchoredPosition;
        if (resetBackgroundColor) SetBackground(0);
        gameCue.SetSwingForceMultiplier(0);
    }

    /// <summary>Shows a pull without a hand on the grip.</summary>
    /// <param name="percentage">0 for a full pull, 1 for none.</param>
    /// <param name="updateSwing">Whether the cue goes back as well.</param>
    public void SetVisualForce(float percentage, bool updateSwing)
    {
        // The scale is turned round: a percentage of 0.25 is a pull of 0.75.
        float pull = 1 - Math.Clamp(percentage, 0, 1);
        ResetGrip();
        int axis = Orientation == PowerBarOrientation.Horizontal ? 0 : 1;
        MoveGrip(axis, float.Lerp(initialCuePosition[axis], minCue[axis], pull));
        if (updateSwing) gameCue.SetSwingForceMultiplier(pull);
        SetBackground(pull);
    }

    /// <summary>Whether the grip was pushed back so far that letting go does not shoot.</summary>
    public bool IsCueTopInCancelArea()
    {
        Vector2 top = CornerOf(cueVisuals, 2), edge = CornerOf(cueInputCancelArea, 0);
        // Home lies in another direction for each place: towards larger X for a horizontal bar on
        // the left, smaller X for one on the right, and larger Y in the remaining cases.
        return (Orientation, Location) switch
        {
            (PowerBarOrientation.Horizontal, PowerBarLocation.Left) => top.X > edge.X,
            (PowerBarOrientation.Horizontal, PowerBarLocation.Right) => top.X < edge.X,
            _ => top.Y > edge.Y
        };
    }

    private void OnOngoingShotChanged(bool isOngoing) => ShowCueFrame(!isOngoing);

    private void OnPlaceChanged(int setting)
    {
        // This puts the bar at its new hidden position, so it slides in from there instead of
        // travelling across from the old place.
        InitializePosition();
        ShowCueFrame(true);
    }

    /// <summary>Places the bar as the player wants it, out of sight.</summary>
    private void InitializePosition()
    {
        PowerBarPlace place = PowerBarPlace.For(Location, Orientation);
        place.Apply(Bar);
        // Only after Apply does the bar stand where it is to be seen, so the position is read here
        // and not earlier.
        visiblePosition = Bar.AnchoredPosition;
        hiddenPosition = place.GetHiddenPosition(Bar);
        Bar.AnchoredPosition = hiddenPosition;
    }

    private void ShowCueFrame(bool isShown)
    {
        if (!Shot.CanShowCueFrame.Value) return;
        if (isShown)
        {
            // Going in, the object must be active before it slides; going out, it stays active
            // until the slide is complete.
            SceneObject.SetActive(true);
            SetBackground(0);
        }
        cueVisuals.SceneObject.SetActive(isShown);
        // No drag may begin during the slide, since the grip would be measured while the bar is
        // still moving.
        hitArea.IsPointerTarget = false;
        // An unfinished slide the other way would work against this one.
        Tween.KillAll(Bar);
        Bar.SlideTo(isShown ? visiblePosition : hiddenPosition, slideAnimationTime).WithEase(Ease.CircInOut).OnComplete(() =>
        {
            SceneObject.SetActive(isShown);
            hitArea.IsPointerTarget = true;
        });
    }

    private void ResetGrip()
    {
        cueVisuals.AnchoredPosition = initialCueAnchoredPosition;
        // The grip must be back at its rest by now. Measured while pulled, its place would be
        // taken for the rest, and pulls would add up.
        MeasureGrip();
    }

    private void MeasureGrip()
    {
        initialCuePosition = cueVisuals.Position.AsVector2();
        minCue = lowestCuePosition.Position.AsVector2();
    }

    private void MoveGrip(int axis, float place)
    {
        Vector3 position = cueVisuals.Position;
        // Only the axis of the pull changes; the other coordinates stay as they are.
        position[axis] = place;
        cueVisuals.Position = position;
    }

    private void SetBackground(float pull)
    {
        // Below the minimum the bar is dark. Above it the shade grows with the pull: with the
        // default colours, 0.5 gives a grey of 0.75.
        background.Color = pull < minimumForceMultiplier ? darkColor : Color.Lerp(lightStartColor, lightEndColor, pull);
        // Read from where the grip stands, so callers move the grip first and call this
        // afterwards.
        background.FillAmount = FillAt(cueVisuals);
    }

    /// <summary>The share of the bar that lies above the grip.</summary>
    private float FillAt(UIRect grip)
    {
        Rectangle bar = background.UIRect.Rect;
        // In the background's own space the share comes out the same however the bar is placed or
        // turned.
        Vector3 place = background.UIRect.InverseTransformPoint(grip.Position);
        // With the top at 100, a height of 200 and the grip at 50, the share is 0.25.
        return Math.Clamp((bar.Top - place.Y) / bar.Height, 0, 1);
    }

    private static Vector2 CornerOf(UIRect rect, int corner)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        rect.GetWorldCorners(corners);
        return corners[corner].AsVector2();
    }

    /// <summary>
    /// Without a camera, screen coordinates are taken as world coordinates unchanged.
    /// </summary>
    private static Vector2 ToWorld(Vector2 screen, Camera camera) => camera != null ? camera.ScreenToWorld(screen).AsVector2() : screen;

    private static void Trigger(ScriptableEvent signal)
    {
        if (signal != null) signal.Trigger();
    }
}
