using System.Numerics;

namespace Engine.Input;

public enum TouchPhase { Began, Moved, Still, Ended }

/// <summary>A finger on the screen, or the mouse while its primary button is held, which counts as finger 0.</summary>
public readonly record struct Touch(int Id, Vector2 Position, Vector2 Delta, TouchPhase Phase);
