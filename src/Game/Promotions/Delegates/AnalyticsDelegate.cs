/*
 * Builds the fields of promotion impressions and clicks, and gives a place to send them from. In
 * the default delegate both kinds of click start from the impression's fields and add their own,
 * so a field added to GenerateImpressionEventData appears in clicks too. A subclass overrides
 * PostTallyonEvent to do the sending.
 */
namespace Game.Promotions.Delegates;

/// <param name="EventType">Such as "promo_badge_click".</param>
/// <param name="SwitchName">A switch by which a delegate may turn that event off.</param>
public readonly record struct TallyonEventPair(string EventType, string SwitchName);

/// <summary>Writes and sends what <see cref="PromoAnalytics"/> reports.</summary>
public interface IAnalyticsDelegate
{
    void PostTallyonEvent(TallyonEventPair name, Dictionary<string, object> fields);

    Dictionary<string, object> GenerateImpressionEventData(string offerId, string familyId, string subFamilyId, string generationType);

    Dictionary<string, object> GenerateClickEventData(string offerId, string familyId, string subFamilyId, string generationType, string interactionType);

    /// <summary>
    /// Told apart from the shorter form only by the number of arguments. All are strings, so two in
    /// the wrong order still compile and end up under each other's names.
    /// </summary>
    Dictionary<string, object> GenerateClickEventData(
        string offerId, string familyId, string subFamilyId, string generationType,
        string actionId, string actionType, string actionTarget, string interactionType);
}

/// <summary>Writes the events and sends none.</summary>
public class DefaultTallyonDelegate : IAnalyticsDelegate
{
    /// <summary>
    /// The only virtual method here: an override decides what happens to the fields, while the
    /// builders below keep their names the same.
    /// </summary>
    public virtual void PostTallyonEvent(TallyonEventPair name, Dictionary<string, object> fields) { }

    /// <summary>
    /// A null id stays in the result as a null value under its key.
    /// </summary>
    public Dictionary<string, object> GenerateImpressionEventData(string offerId, string familyId, string subFamilyId, string generationType) =>
        new() { ["offer_id"] = offerId, ["family_id"] = familyId, ["sub_family_id"] = subFamilyId, ["generation_type"] = generationType };

    public Dictionary<string, object> GenerateClickEventData(
        string offerId, string familyId, string subFamilyId, string generationType, string interactionType) =>
        new(GenerateImpressionEventData(offerId, familyId, subFamilyId, generationType)) { ["interaction_type"] = interactionType };

    /// <summary>
    /// Four fields come from the impression and four are added, which makes eight.
    /// </summary>
    public Dictionary<string, object> GenerateClickEventData(
        string offerId, string familyId, string subFamilyId, string generationType,
        string actionId, string actionType, string actionTarget, string interactionType) =>
        new(GenerateImpressionEventData(offerId, familyId, subFamilyId, generationType))
        {
            ["action_id"] = actionId,
            ["action_type"] = actionType,
            ["action_target"] = actionTarget,
            ["interaction_type"] = interactionType,
        };
}
