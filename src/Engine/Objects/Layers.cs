using System.Globalization;
using Engine.Running;

namespace Engine.Objects;

/// <summary>The named layers, numbered from 0 to 31 in the order in which names first come up.</summary>
public static class Layers
{
    private static readonly PerRun<List<string>> names = new(static () => ["Default"]);

    /// <summary>The number behind a name or number.</summary>
    public static int Find(string name)
    {
        if (int.TryParse(name, NumberStyles.None, CultureInfo.InvariantCulture, out int number)) return number;
        List<string> known = names.Value;
        int layer = known.IndexOf(name);
        if (layer >= 0) return layer;
        if (known.Count == 32) throw new InvalidOperationException($"There is no room for the layer \"{name}\": 32 are in use.");
        known.Add(name);
        return known.Count - 1;
    }

    public static int MaskOf(params ReadOnlySpan<string> layers)
    {
        int mask = 0;
        foreach (string layer in layers) mask |= 1 << Find(layer);
        return mask;
    }
}

public static class LayerMaskExtensions
{
    /// <summary>Whether a mask lets a layer through.</summary>
    public static bool Contains(this int mask, int layer) => (mask & 1 << layer) != 0;
}
