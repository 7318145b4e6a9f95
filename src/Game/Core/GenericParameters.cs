namespace Game.Core;

/// <summary>A small bag of named values that travels with a call.</summary>
public sealed class GenericParameters
{
    private readonly Dictionary<string, object> genericParams = [];

    /// <summary>A new empty bag.</summary>
    public static GenericParameters NullObject => new();

    public void AddParameter(string key, object value) => genericParams[key] = value;

    public object TryGetParamterValue(string key, object defaultValue) =>
        !string.IsNullOrEmpty(key) && genericParams.TryGetValue(key, out var value) ? value : defaultValue;
}
