using System.Globalization;

namespace Game.Variables;

// A value that may be absent is authored and saved in a form of its own. Assigning it tells nobody, and a reset does not reach it.

public class NullableBoolVariable : Variable<bool?>
{
    private static readonly bool?[] indexToNullable = [null, false, true];

    [Field] private int serializableInitialValue;
    [Field] private int serializableValue;

    public override bool? InitialValue => indexToNullable[serializableInitialValue];

    public override bool? Value
    {
        get => indexToNullable[serializableValue];
        set => serializableValue = Array.IndexOf(indexToNullable, value);
    }
}

public class NullableIntVariable : Variable<int?>
{
    private const string Null = "null";

    [Field] private string serializableInitialValue = "0";
    [Field] private string serializableValue = "0";

    public override int? InitialValue => ParseInt(serializableInitialValue);

    public override int? Value
    {
        get => ParseInt(serializableValue);
        set => serializableValue = value?.ToString(CultureInfo.InvariantCulture) ?? Null;
    }

    /// <summary>"null" is no value; what is no number is 0.</summary>
    public static int? ParseInt(string text)
    {
        if (string.Equals(text, Null, StringComparison.OrdinalIgnoreCase)) return null;
        return int.TryParse(text, CultureInfo.InvariantCulture, out int number) ? number : 0;
    }
}
