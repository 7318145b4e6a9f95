/*
 * Fetches tags from the content library, using each property's own name as the key. Renaming a
 * property therefore changes which asset is asked for, so the content must change with it. Nothing
 * is kept here: every read asks the library again.
 */
using Engine.Content;

namespace Game.UI.Marks;

/// <summary>Names an element of the interface that other screens look for. See <see cref="UIMark"/>.</summary>
public sealed class UITag : DataAsset
{
    public static UITag StarRoadButton => Library.Get<UITag>(nameof(StarRoadButton));
    public static UITag StarRoadButtonStar => Library.Get<UITag>(nameof(StarRoadButtonStar));
    public static UITag StarRoadCollectButton => Library.Get<UITag>(nameof(StarRoadCollectButton));
    public static UITag WalletCoinIcon => Library.Get<UITag>(nameof(WalletCoinIcon));
    public static UITag WalletHeartIcon => Library.Get<UITag>(nameof(WalletHeartIcon));
    public static UITag WorldTourButton => Library.Get<UITag>(nameof(WorldTourButton));
    public static UITag CrownReminderNotification => Library.Get<UITag>(nameof(CrownReminderNotification));
}
