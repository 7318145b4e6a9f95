using Engine.Drawing;
using Engine.Interface;
using Game.Core;

namespace Game.UI.Screens;

/// <summary>Keeps a panel out of notches and rounded corners.</summary>
public sealed class SafeArea : InterfaceBehaviour
{
    private static readonly PerRun<Action> safeAreaChanged = new();

    [Field] private bool conformX = true;
    [Field] private bool conformY = true;

    private Rectangle lastSafeArea;

    /// <summary>Raised whenever a panel was fitted anew.</summary>
    public static event Action SafeAreaChanged
    {
        add => safeAreaChanged.Value += value;
        remove => safeAreaChanged.Value -= value;
    }

    /// <summary>The part of the screen for controls. Above and below, half of what the device asks for is enough.</summary>
    public static Rectangle GetSafeArea()
    {
        Rectangle area = Screen.SafeArea;
        return area with { Y = area.Y / 2, Height = (area.Height + Screen.Height) / 2 };
    }

    public static bool HasDifferentSafeArea() => HasDifferentSafeWidth() || HasDifferentSafeHeight();
    public static bool HasDifferentSafeWidth() => !GetSafeArea().Width.IsNearly(Screen.Width);
    public static bool HasDifferentSafeHeight() => !GetSafeArea().Height.IsNearly(Screen.Height);

    protected override void Initialize() => Refresh();
    protected override void Update() => Refresh();

    private void Refresh()
    {
        Rectangle area = GetSafeArea();
        if (area == lastSafeArea) return;
        lastSafeArea = area;
        ApplySafeArea(area);
    }

    private void ApplySafeArea(Rectangle area)
    {
        if (!conformX) area = area with { X = 0, Width = Screen.Width };
        if (!conformY) area = area with { Y = 0, Height = Screen.Height };
        UIRect.AnchorMin = area.Min / Screen.Size;
        UIRect.AnchorMax = area.Max / Screen.Size;
        Guard.CallEach(safeAreaChanged.Value);
    }
}
