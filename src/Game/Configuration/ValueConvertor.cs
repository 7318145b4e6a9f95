using System.Globalization;
using System.Reflection;

namespace Game.Configuration;

/// <summary>Marks a column, or the class of a column, whose values are made by the constructor that takes the file's value.</summary>
[AttributeUsage(AttributeTargets.Property | AttributeTargets.Class | AttributeTargets.Struct)]
public sealed class UseConstructorAttribute : Attribute;

/// <summary>Turns values as the files have them into values of a column's type.</summary>
public static class ValueConvertor
{
    /// <summary>Numbers become any other kind of number, and texts become numbers; the rest has to fit as it is.</summary>
    public static object Convert(object value, Type target, bool useConstructor = false)
    {
        if (useConstructor || target.IsDefined(typeof(UseConstructorAttribute))) return Activator.CreateInstance(target, value);
        if (target.IsInstanceOfType(value) || value == null && !target.IsValueType) return value;
        if (value == null || !target.IsPrimitive) throw new InvalidCastException($"{Describe(value)} is not {Describe(target)}.");
        try
        {
            return System.Convert.ChangeType(value, target, CultureInfo.InvariantCulture);
        }
        catch (Exception fault) when (fault is FormatException or InvalidCastException or OverflowException)
        {
            throw new InvalidCastException($"{Describe(value)} is not {Describe(target)}.", fault);
        }
    }

    public static bool TryConvert(object value, Type target, out object converted)
    {
        try
        {
            converted = Convert(value, target);
            return converted != null;
        }
        catch (InvalidCastException)
        {
            converted = null;
            return false;
        }
    }

    private static string Describe(object value) => value switch
    {
        null => "null",
        string text => $"\"{text}\"",
        IFormattable number => number.ToString(null, CultureInfo.InvariantCulture),
        _ => value.ToString(),
    };

    private static string Describe(Type type) =>
        type == typeof(string) ? "a text" :
        type == typeof(bool) ? "true or false" :
        type == typeof(int) ? "a whole number from -2147483648 to 2147483647" :
        type.IsPrimitive ? "a number" : $"a {type.Name}";
}
