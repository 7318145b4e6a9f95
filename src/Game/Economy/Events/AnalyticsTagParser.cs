using Game.Analytics.Events;

namespace Game.Economy.Events;

/// <summary>Reads the tags by which the catalogue groups its entries for analytics, such as "consumables.undo".</summary>
internal static class AnalyticsTagParser
{
    private const string Undefined = "Undefined";

    public static (string Family, string SubFamily) Parse(string productId, string compositeTag)
    {
        if (compositeTag?.Split('.') is [string family, string subFamily]) return (family, subFamily);
        Log.Error($"Product ({productId}) {(string.IsNullOrEmpty(compositeTag) ? "is missing an" : "has invalid")} analyticsTag: {compositeTag}");
        return (Undefined, Undefined);
    }

    /// <summary>Sets the three members by which an event names a product or a transaction.</summary>
    public static TallyonEvent WithProduct(this TallyonEvent about, string productId, string compositeTag)
    {
        about["product_id"] = productId;
        (about["product_family"], about["product_sub_family"]) = Parse(productId, compositeTag);
        return about;
    }
}
