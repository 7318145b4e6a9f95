/*
 * Gives code a named property for each usual occasion, so that no caller spells out an asset's
 * name. Each property passes its own name to Find, which asks TransactionContextService for the
 * asset at every read. The service must therefore have its instance before the first read; it
 * remembers what it found, so later reads are dictionary lookups.
 */
using System.Runtime.CompilerServices;

namespace Game.Economy;

/// <summary>The usual occasions of transactions. Each is an asset with the same name in small letters.</summary>
public static class TransactionsContextKeys
{
    public static TransactionContext AB_TEST => Find();
    public static TransactionContext BONUS_COINS => Find();
    public static TransactionContext CLEAR_LEVEL_COINS => Find();
    public static TransactionContext CONFLICT_RESOLUTION => Find();
    public static TransactionContext DAILY_BONUS => Find();
    public static TransactionContext FIRST_FB_LOGIN => Find();
    public static TransactionContext IN_APP => Find();
    public static TransactionContext LEVEL_INFO_POPUP => Find();
    public static TransactionContext LIVES_SHOP => Find();
    public static TransactionContext LOSE_MATCH => Find();
    public static TransactionContext MID_CITY => Find();
    /// <summary>
    /// Underscores are kept, so this looks for "out_of_lives_pop_up", while the property below
    /// looks for "out_of_turns_popup".
    /// </summary>
    public static TransactionContext OUT_OF_LIVES_POP_UP => Find();
    public static TransactionContext OUT_OF_TURNS_POPUP => Find();
    public static TransactionContext PERFORMANCE_COINS => Find();
    public static TransactionContext PLAY_LEVEL => Find();
    public static TransactionContext POCKET_REWARD => Find();
    public static TransactionContext PROMOTION => Find();
    public static TransactionContext REFILL_LIVES => Find();
    public static TransactionContext REFUND => Find();
    public static TransactionContext RETRY => Find();
    public static TransactionContext REWARDED_VIDEO => Find();
    public static TransactionContext SHARE_LINK => Find();
    public static TransactionContext SHOP => Find();
    public static TransactionContext STAR_ROAD => Find();
    public static TransactionContext STARTING_WALLET => Find();
    public static TransactionContext STREAK_REWARD => Find();
    public static TransactionContext TUTORIAL => Find();
    public static TransactionContext VIRTUAL_CURRENCY => Find();
    public static TransactionContext WORLD_TOUR_CITY_COMPLETED => Find();
    public static TransactionContext WORLD_TOUR_CITY_STARS_COMPLETED => Find();

    private static TransactionContext Find([CallerMemberName] string name = null) =>
        TransactionContextService.Instance.GetTransactionContextByName(name.ToLowerInvariant(), createNewIfDontExist: false);
}
