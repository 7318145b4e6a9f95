/*
 * Supplies the texts of offers and the unit words of their countdowns. The default looks nothing
 * up: a tag is its own text, and each unit is the number with one letter behind it.
 * DefaultTimerDelegate calls the unit methods with numbers that are already formatted, so these
 * only append.
 */
using System.Globalization;

namespace Game.Promotions.Delegates;

/// <summary>The texts of offers, and the units of their countdowns.</summary>
public interface ILocalizationDelegate
{
    string GetLocalizedString(string tag);

    /// <summary>Fills the gaps {0}, {1} and so on.</summary>
    string ReplaceString(string text, params string[] replacements);

    string ReplaceTimeStringWeeksComponent(string number);

    string ReplaceTimeStringDaysComponent(string number);

    string ReplaceTimeStringHoursComponent(string number);

    string ReplaceTimeStringMinutesComponent(string number);

    string ReplaceTimeStringSecondsComponent(string number);
}

public class DefaultLocalizationDelegate : ILocalizationDelegate
{
    public virtual string GetLocalizedString(string tag) => tag;

    /// <summary>A text with a stray brace gives what should have gone into it.</summary>
    public string ReplaceString(string text, params string[] replacements)
    {
        // The text must not be null, since only a FormatException is caught. A gap without a
        // replacement also ends there: "Buy {0} for {1}" with just "5" gives "5".
        try
        {
            return string.Format(CultureInfo.InvariantCulture, text, replacements);
        }
        catch (FormatException)
        {
            return string.Join(' ', replacements);
        }
    }

    public string ReplaceTimeStringWeeksComponent(string number) => number + "w";

    public string ReplaceTimeStringDaysComponent(string number) => number + "d";

    public string ReplaceTimeStringHoursComponent(string number) => number + "h";

    public string ReplaceTimeStringMinutesComponent(string number) => number + "m";

    public string ReplaceTimeStringSecondsComponent(string number) => number + "s";
}
