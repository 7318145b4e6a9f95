using System.Numerics;
using Engine.Drawing;
using Engine.Objects;

namespace Engine.Interface;

/// <summary>What a pointer does. One object follows a press from its beginning to its end.</summary>
public sealed class PointerEvent
{
    /// <summary>0 for the mouse and the first finger.</summary>
    public int PointerId { get; set; }
    /// <summary>In screen units, with y from the bottom.</summary>
    public Vector2 Position { get; set; }
    public Vector2 PressPosition { get; set; }
    /// <summary>The way covered since the last event.</summary>
    public Vector2 Delta { get; set; }
    public Vector2 Scroll { get; set; }
    /// <summary>The camera through which the pressed object was hit, or null for a canvas that lies over everything.</summary>
    public Camera PressCamera { get; set; }
    /// <summary>Whether the pointer went further than the drag threshold.</summary>
    public bool IsDragging { get; set; }
    /// <summary>Whether the press ended without the player letting go there: something came to lie above it, or the window lost the pointer.</summary>
    public bool IsCancelled { get; set; }
    /// <summary>The topmost object under the pointer.</summary>
    public SceneObject Target { get; set; }
    /// <summary>The object that was hit when the press began.</summary>
    public SceneObject PressTarget { get; set; }
}

public interface IPointerEnter { void OnPointerEnter(PointerEvent pointer); }
public interface IPointerExit { void OnPointerExit(PointerEvent pointer); }
public interface IPointerDown { void OnPointerDown(PointerEvent pointer); }
public interface IPointerUp { void OnPointerUp(PointerEvent pointer); }
/// <summary>A press and release on the same object, without a drag between.</summary>
public interface IPointerClick { void OnPointerClick(PointerEvent pointer); }
/// <summary>A press that may become a drag.</summary>
public interface IPotentialDrag
{
    void OnPotentialDrag(PointerEvent pointer);
    /// <summary>The press has ended, and no drag came of it.</summary>
    void OnNoDrag(PointerEvent pointer) { }
}
public interface IBeginDrag { void OnBeginDrag(PointerEvent pointer); }
/// <summary>Only an object that wants drags is asked about their beginning and end.</summary>
public interface IDrag { void OnDrag(PointerEvent pointer); }
public interface IEndDrag { void OnEndDrag(PointerEvent pointer); }
public interface IScroll { void OnScroll(PointerEvent pointer); }
/// <summary>The control that was used last. See <see cref="EventSystem.Selected"/>.</summary>
public interface ISelect { void OnSelect(); }
public interface IDeselect { void OnDeselect(); }
