/*
 * Holds the schema against which TallyonEvent checks and writes what the game reports. An event
 * looks its type up here when it is constructed, so a name that isn't a key throws at once. It
 * then uses the member array to accept or refuse a value that is set, to fill in device facts when
 * it is queued, and to lay out the JSON. The table is built once and its arrays are shared by all
 * events of a type. Lengths and required marks only lead to warnings, whereas an unknown key or a
 * value of another type throws.
 */
using static Game.Analytics.Client.TallyonDefaults;
using static Game.Analytics.Events.EventMember;

namespace Game.Analytics.Events;

/// <summary>Every type of event that the collector knows, with its members in the order in which they are written.</summary>
internal static class EventCatalogue
{
    /// <summary>The member that holds the advertising identifier. An event that has it waits until that is known.</summary>
    public const string DeviceIdKey = "device_id";

    /// <summary>
    /// Array order is wire order: Post walks the array, whatever order the values were set in, so
    /// moving an entry changes the JSON. The kind must match the boxed value exactly; an int given
    /// to a Long member such as duration throws and isn't widened. A Device entry stores only the
    /// method, which runs when an event is queued without that value, so facts are as fresh as the
    /// event. The key user_var would be called "UserVar" in warnings, hence its own Property.
    /// Listing device_id, as client_init and ua_tracker do, makes Queue ask for the identifier if
    /// none was set.
    /// </summary>
    public static IReadOnlyDictionary<string, EventMember[]> Types { get; } = new Dictionary<string, EventMember[]>
    {
        ["box_interaction"] = [Text("context", 50), Text("product_id", 256)],
        ["client_init"] =
        [
            Device("client_game_version", ClientGameVersion), Device("client_module_version", ClientModuleVersion),
            Device("device_display_height", DeviceDisplayHeight), Device("device_display_width", DeviceDisplayWidth), Text(DeviceIdKey).Optional,
            Device("device_language", DeviceLanguage), Device("device_name", DeviceName), Device("device_nr_cores", DeviceNrCores),
            Device("device_ram", DeviceRam), Device("device_type", DeviceType), Text("fingerprint", 256).Optional, Texts("installed_apps").Optional,
            Flag("notifications_enabled").Optional, Device("os_version", OsVersion), Device("platform", Platform), Text("push_token", 256).Optional,
            Device("timezone", Timezone), Device("user_var", DeviceCompromised) with { Property = "DeviceCompromised" }, Device("vendor_id", VendorId),
        ],
        ["conflict_resolution_popup"] = [Text("conflict_user_id", 256)],
        ["external_id_update"] = [Text("id", 256), Text("type", 50)],
        ["first_clear_crown_reward"] = [Int("crown_wallet"), Text("match_id", 256)],
        ["ftue"] = [Text("step", 50)],
        ["game_notifications"] = [Text("notification_id", 50)],
        ["in_app_purchase"] =
        [
            Text("context", 256), Text("local_currency", 10), Text("local_price", 50), Text("product_family", 256), Text("product_id", 256),
            Text("product_sub_family", 50), Number("purchase_value"), Text("receipt", 5000), Text("signed_receipt", 2000).Optional,
            Text("transaction_id", 5000).Optional,
        ],
        ["init"] =
        [
            Int("coin_wallet"), Texts("connected_accounts"), Text("lives_wallet", 10), Int("max_level"), Text("notification_id", 50).Optional,
            Device("platform", Platform),
        ],
        ["level_set"] = [Text("world", 50)],
        ["main_menu_interaction"] = [Text("step", 50)],
        ["match"] =
        [
            Int("attempts"), Text("city", 50), Text("cue", 256), Int("cue_ball_potted"), Text("difficulty", 50), Long("duration"), Int("level"),
            Int("lives_available"), Text("match_id", 256), Int("missed_balls_to_pot"), Text("outcome", 50), Int("pocket_reward"), Int("star_obtained"),
            Text("carambit_id", 256), Int("turns_available").Optional, Int("turns_played"),
        ],
        ["notifications_enabled"] = [Text("action", 50).Optional, Text("step", 50)],
        ["products_obtained"] =
        [
            Text("amount", 10), Text("context", 50), Text("match_id", 256).Optional, Text("product_family", 256), Text("product_id", 256),
            Text("product_sub_family", 50), Int("product_wallet"),
        ],
        ["promo_gameplaypopup_click"] = PromotionClick(idLength: 50),
        ["promo_gameplaypopup_impression"] = PromotionImpression(idLength: 50),
        ["promo_shopofferssection_click"] = PromotionClick(idLength: 256),
        ["promo_shopofferssection_impression"] = PromotionImpression(idLength: 256),
        ["promo_startpagepopup_click"] = PromotionClick(idLength: 256),
        ["promo_startpagepopup_impression"] = PromotionImpression(idLength: 256),
        ["session"] = [Int("coin_wallet"), Text("lives_wallet", 10), Long("session_length")],
        ["share_links"] = [Text("action", 10), Text("provider", 50).Optional],
        ["star_road_progress"] =
        [
            Text("context", 256).Optional, Text("flow_type", 10), Text("match_id", 256), Text("product_unlocked", 50).Optional, Int("star_wallet"),
            Int("stars_collected"), Int("user_max_level"),
        ],
        ["table_interaction"] = [Text("match_id", 256), Text("step", 50)],
        ["ua_tracker"] =
        [
            Text("ad_group", 256).Optional, Text("ad_id", 256), Text("campaign", 256).Optional, Text("click_label", 256).Optional,
            Text("creative", 256).Optional, Text(DeviceIdKey).Optional, Text("network", 256), Text("tracker_name", 256), Text("tracker_token", 256),
        ],
        ["used_consumables"] =
        [
            Text("amount", 10), Int("consumable_wallet"), Text("context", 50), Text("match_id", 256), Text("product_id", 256), Text("product_sub_family", 50),
        ],
        ["virtual_currency_obtained"] =
        [
            Text("context", 50), Int("currency_amount"), Text("currency_name", 50), Text("match_id", 256).Optional, Int("wallet_post_transaction"),
        ],
        ["virtual_currency_purchase"] =
        [
            Text("context", 256), Int("currency_amount"), Text("currency_name", 50), Text("match_id", 256).Optional, Text("product_family", 256),
            Text("product_id", 256), Text("product_sub_family", 50), Int("wallet_post_transaction"),
        ],
    };

    /// <summary>
    /// The length applies to the target and the three ids, while the other texts stay at 50. An
    /// offer_id of 60 characters therefore draws a warning in promo_gameplaypopup_click, where the
    /// limit is 50, but not in promo_shopofferssection_click, where it is 256; it is sent whole in
    /// both.
    /// </summary>
    private static EventMember[] PromotionClick(int idLength) =>
    [
        Text("action_id", 50).Optional, Text("action_target", idLength).Optional, Text("action_type", 50).Optional, Text("family_id", idLength),
        Text("generation_type", 50), Text("interaction_type", 50), Text("offer_id", idLength), Text("sub_family_id", idLength),
    ];

    /// <summary>
    /// Four of the members of a click, with the same limits but without the action and interaction
    /// ones: setting action_id on an impression throws. All four are required, so one that is never
    /// set is left out with a warning.
    /// </summary>
    private static EventMember[] PromotionImpression(int idLength) =>
        [Text("family_id", idLength), Text("generation_type", 50), Text("offer_id", idLength), Text("sub_family_id", idLength)];
}
