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

    private readonly ILookup<string, XElement> named;
    private readonly Dictionary<XElement, (long Count, int Height)> measured = [];

    /// <summary>A reference ends at a space, quote or bracket, and so does a name here. What has the same name counts together.</summary>
    private DrawingCheck(XElement root) =>
        named = root.DescendantsAndSelf().ToLookup(static element => Reference().Match($"#{element.Attribute("id")?.Value}").Value);

    /// <exception cref="XmlException">It is no drawing, or one that must not be read.</exception>
    public static void Pass(byte[] file)
    {
        if (file.Length > LargestFile) throw new XmlException($"It is larger than {LargestFile >> 10} KB.");
        using XmlReader reader = XmlReader.Create(new MemoryStream(file), format);
        XElement root = XDocument.Load(reader).Root;
        if (root.Name.LocalName != "svg") throw new XmlException("It is no SVG file.");
        new DrawingCheck(root).Measure(root, 0);
    }

    /// <summary>All that is drawn for an element, and how deeply it nests: itself, what it holds, and what it refers to.</summary>
    private (long Count, int Height) Measure(XElement element, int depth)
    {
        if (!measured.TryGetValue(element, out (long Count, int Height) size))
        {
            if (depth > DeepestNesting) throw new XmlException("Its parts are nested too deeply.");
            measured[element] = default; // for one that leads back to itself
            size = (1, 0);
            foreach (XElement part in element.Elements().Concat(element.Attributes().SelectMany(FindReferred)))
            {
                (long count, int height) = Measure(part, depth + 1);
                size = (size.Count + count, Math.Max(size.Height, height + 1));
            }
            if (size.Count > MostElements) throw new XmlException("It repeats its parts too often.");
            measured[element] = size;
        }
        return depth + size.Height <= DeepestNesting ? size : throw new XmlException("Its parts are nested too deeply.");
    }

    private IEnumerable<XElement> FindReferred(XAttribute attribute)
    {
        if (attribute.Value.Contains("data:", StringComparison.OrdinalIgnoreCase)) CheckPixels(attribute.Value);
        return Reference().Matches(attribute.Value).SelectMany(name => named[name.Value]);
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
