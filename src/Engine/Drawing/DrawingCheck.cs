using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;
using SkiaSharp;

namespace Engine.Drawing;

/// <summary>
/// Refuses the drawings that would take the whole program along: those that nest without end, or that repeat their parts
/// so often that nothing could hold them.
/// </summary>
internal sealed partial class DrawingCheck
{
    private const int LargestFile = 1 << 20, DeepestNesting = 200, MostElements = 50_000;

    private static readonly XmlReaderSettings format =
        new() { DtdProcessing = DtdProcessing.Parse, XmlResolver = null, MaxCharactersFromEntities = LargestFile };

    private readonly Dictionary<string, XElement> named = [];
    private readonly Dictionary<XElement, long> counts = [];

    /// <exception cref="XmlException">It is no drawing, or one that must not be read.</exception>
    public static void Pass(byte[] file)
    {
        if (file.Length > LargestFile) throw new XmlException($"It is larger than {LargestFile >> 10} KB.");
        using XmlReader reader = XmlReader.Create(new MemoryStream(file), format);
        XElement root = XDocument.Load(reader).Root;
        if (root.Name.LocalName != "svg") throw new XmlException("It is no SVG file.");
        DrawingCheck check = new();
        foreach (XElement element in root.Descendants())
            if (element.Attribute("id") is { } id) check.named[id.Value] = element;
        check.Count(root, 0);
    }

    /// <summary>All that is drawn for an element: itself, what it holds, and what it refers to.</summary>
    private long Count(XElement element, int depth)
    {
        if (counts.TryGetValue(element, out long count)) return count;
        if (depth > DeepestNesting) throw new XmlException("Its parts are nested too deeply.");
        counts[element] = 0; // for one that leads back to itself
        count = 1;
        foreach (XElement part in element.Elements()) count += Count(part, depth + 1);
        foreach (XAttribute attribute in element.Attributes())
        {
            if (attribute.Value.Contains("data:", StringComparison.OrdinalIgnoreCase)) CheckPixels(attribute.Value);
            foreach (ValueMatch name in Reference().EnumerateMatches(attribute.Value))
                if (named.TryGetValue(attribute.Value.Substring(name.Index, name.Length), out XElement other)) count += Count(other, depth + 1);
        }
        if (count > MostElements) throw new XmlException("It repeats its parts too often.");
        return counts[element] = count;
    }

    /// <summary>Another drawing would come in unchecked.</summary>
    private static void CheckPixels(string data)
    {
        using SKData file = SKData.CreateCopy(Convert.FromBase64String(data[(data.IndexOf(',') + 1)..]));
        if (!Texture.CanDecode(file)) throw new XmlException("It holds data that are no picture, or one that is too large.");
    }

    [GeneratedRegex("(?<=#)[^\\s\"')]+")]
    private static partial Regex Reference();
}
