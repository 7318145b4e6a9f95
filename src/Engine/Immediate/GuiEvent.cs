using System.Numerics;
using Engine.Hosting;

namespace Engine.Immediate;

public enum GuiEventKind { Repaint, PointerDown, PointerDrag, PointerUp, Typing, Used }

/// <summary>What one pass through a <see cref="GuiView"/> is for. Typing has a key or a text.</summary>
public readonly record struct GuiEvent(GuiEventKind Kind, Vector2 Position = default, Vector2 Delta = default, Key Key = Key.None, string Text = null);
