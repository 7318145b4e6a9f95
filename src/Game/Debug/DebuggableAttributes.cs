namespace Game.Debug;

/// <summary>The page of the debug menu on which a class and those derived from it are shown.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class DebuggableClassAttribute(string categoryName) : Attribute
{
    public string CategoryName { get; } = categoryName;
}

/// <summary>Offers a method without arguments in the debug menu.</summary>
/// <param name="hotkey">A key's name after any of "%" (Ctrl), "#" (Shift) and "&amp;" (Alt).</param>
[AttributeUsage(AttributeTargets.Method)]
public sealed class DebuggableActionAttribute(string caption, string hotkey = "") : Attribute
{
    public string Caption { get; } = caption;
    public string Hotkey { get; } = hotkey;
}
