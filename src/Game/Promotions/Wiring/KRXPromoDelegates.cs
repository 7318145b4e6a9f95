using Game.Analytics.Client;
using Game.Localization;
using Game.Promotions.Delegates;

namespace Game.Promotions.Wiring;

public sealed class KRXPromoLocalizationDelegate : DefaultLocalizationDelegate
{
    public override string GetLocalizedString(string tag) => LocalizationService.GetLocalizedText(tag);
}

/// <summary>The game's states keep its popups apart, so anything may show at any time.</summary>
public sealed class KRXPromoLayoutDelegate : PromoLayoutDelegate
{
    public override bool CanShowPromotionDisplayForComponent(IPromotionComponent component) => true;
}

/// <summary>Hands the events to the analytics client, with their members in the order of the alphabet, as its catalogue has them.</summary>
public sealed class KRXPromoAnalyticsDelegate : DefaultTallyonDelegate
{
    public override void PostTallyonEvent(TallyonEventPair name, Dictionary<string, object> fields) =>
        Tallyon.Instance.Queue(name.EventType, TallyonJson.Write(new SortedDictionary<string, object>(fields, StringComparer.Ordinal)));
}
