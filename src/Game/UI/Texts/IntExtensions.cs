/*
 * Shortens integers for display with invariant formatting; values below 1000, negative ones
 * included, are written in full.
 */
using System.Globalization;

namespace Game.UI.Texts;

public static class IntExtensions
{
    /// <summary>Writes thousands in short: 1250 as "1.25K".</summary>
    public static string KiloFormat(this int n) =>
        n < 1000 ? n.ToString(CultureInfo.InvariantCulture) : (n / 1000f).ToString("0.##", CultureInfo.InvariantCulture) + "K";
}
