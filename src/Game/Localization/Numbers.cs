using System.Globalization;

namespace Game.Localization;

/// <summary>How players read numbers, on every machine and in every language.</summary>
public static class Numbers
{
    /// <summary>With "N0": 1 500.</summary>
    public static readonly NumberFormatInfo InThrees = NumberFormatInfo.ReadOnly(new() { NumberGroupSeparator = " " });
}
