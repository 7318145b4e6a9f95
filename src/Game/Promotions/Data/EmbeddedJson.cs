using System.Globalization;
using Engine.Content;

namespace Game.Promotions.Data;

/// <summary>JSON inside an asset that its owner reads by itself. Content writes it in place, or as a text.</summary>
public sealed class EmbeddedJson : IContentValue
{
    public ContentNode Node { get; private set; }

    /// <summary>A flag, a text or a number; whole numbers as the integers that conditions and the game's methods expect.</summary>
    public static object PlainValueOf(ContentNode node) => node.Kind switch
    {
        NodeKind.Flag => node.Flag,
        NodeKind.Text => node.Text,
        NodeKind.Number when int.TryParse(node.Text, CultureInfo.InvariantCulture, out int whole) => whole,
        NodeKind.Number => (float)node.Number,
        _ => null,
    };

    void IContentValue.ReadContent(ContentNode node) => Node = node.Kind == NodeKind.Text ? ContentNode.Parse(node.Place, node.Text) : node;
}
