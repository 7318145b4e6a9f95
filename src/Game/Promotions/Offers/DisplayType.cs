using System.Runtime.Serialization;
using Engine.Content;

namespace Game.Promotions.Offers;

/// <summary>The kinds of places in which the game shows offers.</summary>
public enum DefaultPromotionLayout { Badge = 10, StartPagePopup = 20, MiniBadge = 30, ShopOffersSection = 40, Banner = 50, GameplayPopup = 60 }

/// <summary>A kind of place in which offers are shown. Content writes a member of <see cref="DefaultPromotionLayout"/>, or a number.</summary>
[DataContract]
public sealed record DisplayType : IContentValue
{
    public const int InvalidValue = int.MinValue;

    [DataMember] private int layoutType = InvalidValue;

    public static implicit operator DisplayType(DefaultPromotionLayout layout) => new() { layoutType = (int)layout };

    /// <summary>Its name in events and redirects.</summary>
    public string GetDisplayName() => Enum.GetName(PromoManager.Instance.LayoutDelegate.GetPromotionDisplayEnumType(), layoutType) ?? "Error";

    void IContentValue.ReadContent(ContentNode node) =>
        layoutType = Enum.TryParse(node.Text, out DefaultPromotionLayout layout)
            ? (int)layout
            : throw new ContentException($"A display type is one of {string.Join(", ", Enum.GetNames<DefaultPromotionLayout>())}.");
}
