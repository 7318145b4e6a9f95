/*
 * Joins two halves into each report and posts them through the promotion manager's delegate. The
 * pair of names comes from the display and the kind of event, while the delegate itself builds the
 * data from the offer's ids and the enumeration texts. Nothing is remembered between calls, so a
 * caller that reports twice posts twice.
 */
using Game.Promotions.Delegates;
using Game.Promotions.Offers;

namespace Game.Promotions;

/// <summary>Reports that a display was seen or pressed. The members of these enumerations, in small letters, are what the events say.</summary>
public static class PromoAnalytics
{
    public enum InteractionType { Action, Close, Cycle }

    /// <summary>How a display came on screen: by itself, because it was asked for, or by paging.</summary>
    public enum DisplayGenerationType { Auto, Manual, Cycle }

    public enum AnalyticEventType { Click, Impression }

    private static IAnalyticsDelegate Analytics => PromoManager.Instance.AnalyticsDelegate;

    public static void SendImpressionEvent(OfferConfig offer, string displayName, DisplayGenerationType generation) =>
        Analytics.PostTallyonEvent(
            GenerateTallyonEventPair(displayName, AnalyticEventType.Impression),
            Analytics.GenerateImpressionEventData(offer.OfferId, offer.FamilyId, offer.SubFamilyId, TextOf(generation)));

    public static void SendClickEvent(InteractionType interaction, OfferConfig offer, string displayName, DisplayGenerationType generation) =>
        Analytics.PostTallyonEvent(
            GenerateTallyonEventPair(displayName, AnalyticEventType.Click),
            Analytics.GenerateClickEventData(offer.OfferId, offer.FamilyId, offer.SubFamilyId, TextOf(generation), TextOf(interaction)));

    /// <summary>
    /// Shares its event names with the shorter overload; only the data tells a press with an action
    /// apart. The three action texts are passed on in their own case.
    /// </summary>
    public static void SendClickEvent(
        string actionId, string actionType, string actionTarget, InteractionType interaction,
        OfferConfig offer, string displayName, DisplayGenerationType generation) =>
        Analytics.PostTallyonEvent(
            GenerateTallyonEventPair(displayName, AnalyticEventType.Click),
            Analytics.GenerateClickEventData(
                offer.OfferId, offer.FamilyId, offer.SubFamilyId, TextOf(generation), actionId, actionType, actionTarget, TextOf(interaction)));

    private static TallyonEventPair GenerateTallyonEventPair(string displayName, AnalyticEventType type)
    {
        string name = $"{displayName}_{type}".ToLowerInvariant();
        return new($"promo_{name}", $"cvtallyon_{name}_event_enabled");
    }

    /// <summary>
    /// Renaming a member therefore changes the data sent.
    /// </summary>
    private static string TextOf(Enum member) => member.ToString().ToLowerInvariant();
}
