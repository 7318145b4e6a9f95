using System.Collections;
using System.Globalization;
using System.Text;

namespace Game.Analytics.Client;

/// <summary>Writes JSON the way the collector knows it: printable ASCII only, and no white space.</summary>
public static class TallyonJson
{
    /// <param name="value">Nothing, a text, a flag, a number, a list, or a dictionary with texts for keys.</param>
    public static string Write(object value) => new StringBuilder().AppendValue(value).ToString();

    private static StringBuilder AppendValue(this StringBuilder json, object value) => value switch
    {
        null => json.Append("null"),
        string text => json.AppendText(text),
        bool flag => json.Append(flag ? "true" : "false"),
        int or long => json.Append(CultureInfo.InvariantCulture, $"{value}"),
        double number => json.Append(Digits(number)),
        IDictionary members => json.Append('{').AppendJoin(',', members.Keys.Cast<string>().Select(key => $"{Write(key)}:{Write(members[key])}")).Append('}'),
        IEnumerable items => json.Append('[').AppendJoin(',', items.Cast<object>().Select(Write)).Append(']'),
        _ => throw new ArgumentException($"A {value.GetType().Name} can't be sent to the collector.", nameof(value)),
    };

    private static StringBuilder AppendText(this StringBuilder json, string text)
    {
        const string Special = "\"\\\b\f\n\r\t", Letters = "\"\\bfnrt";
        json.Append('"');
        foreach (char letter in text)
        {
            if (Special.IndexOf(letter) is >= 0 and int place) json.Append('\\').Append(Letters[place]);
            else if (letter is >= ' ' and <= '~') json.Append(letter);
            else json.Append($"\\u{(int)letter:x4}");
        }
        return json.Append('"');
    }

    /// <summary>Fifteen digits, or seventeen where fifteen would read back as another number.</summary>
    private static string Digits(double number)
    {
        string fifteen = number.ToString("G15", CultureInfo.InvariantCulture);
        return double.Parse(fifteen, CultureInfo.InvariantCulture) == number ? fifteen : number.ToString("G17", CultureInfo.InvariantCulture);
    }
}
