using System.Globalization;
using Engine.Content;

namespace Game.Configuration;

/// <summary>Turns what a file says into plain values.</summary>
public static class PlainValue
{
    /// <summary>
    /// Records become dictionaries, lists lists. Numbers without a point are ints where they fit, else longs; all others are doubles.
    /// </summary>
    public static object Of(ContentNode node) => node.Kind switch
    {
        NodeKind.Text => node.Text,
        NodeKind.Flag => node.Flag,
        NodeKind.Number => Number(node.Text),
        NodeKind.List => node.Items.Select(Of).ToList(),
        NodeKind.Record => Members(node),
        _ => null,
    };

    public static Dictionary<string, object> Members(ContentNode record)
    {
        Dictionary<string, object> values = [];
        foreach ((string name, ContentNode value) in record.Members) values[name] = Of(value);
        return values;
    }

    private static object Number(string text)
    {
        if (int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int small)) return small;
        if (long.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out long large)) return large;
        return double.Parse(text, CultureInfo.InvariantCulture);
    }
}
