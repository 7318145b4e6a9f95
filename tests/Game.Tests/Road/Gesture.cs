using System.Numerics;
using Engine.Drawing;
using Engine.Interface;
using Engine.Objects;
using Game.States;
using Game.UI.Buttons;

namespace Game.Tests.Road;

/// <summary>The mouse goes down at one place of the screen and up at another, or at the same.</summary>
/// <param name="What">What is meant, for whoever has to find out where a walk went wrong.</param>
internal sealed record Gesture(string What, Vector2 From, Vector2 To)
{
    /// <summary>The one gesture that needs no mouse.</summary>
    public static readonly Gesture Escape = Tap("Escape", default);

    public static Gesture Tap(string what, Vector2 place) => new(what, place, place);

    public static Gesture Press(SceneObject target) => Tap($"{StateMachine.Instance.FocusedState?.Name}/{target.Name}", PlayedGame.PlaceOf(target));

    /// <summary>Who would get a press at a place, if it is one of this kind.</summary>
    public static T Reaches<T>(Vector2 place) where T : Component =>
        place == Vector2.Clamp(place, default, Screen.Size) ? HitTest.Find(place, out _)?.GetComponentInParent<T>() : null;

    /// <summary>All controls that can be used and that nothing covers.</summary>
    public static SceneObject[] FindControls() =>
        [.. WithinReach<Selectable>(static control => control.IsUsable), .. WithinReach<NonDrawingButton>(static area => area.IsActiveAndEnabled)];

    private static IEnumerable<SceneObject> WithinReach<T>(Func<T, bool> isUsable) where T : Component =>
        from control in Loaded.All<T>()
        where isUsable(control) && Reaches<T>(PlayedGame.PlaceOf(control.SceneObject)) == control
        select control.SceneObject;
}
