namespace Game.Persistence;

/// <summary>Where that is which a player owns. Their files are replaced together, and no other is ever ahead of them.</summary>
public static class OwnedDomains
{
    public const string Progress = "Corvane_Caromia", Wallet = "Wallet", Purchases = "KVInAppPurchases";

    internal static bool Include(string domainPath) => domainPath[..domainPath.LastIndexOf('/')] is Progress or Wallet or Purchases;
}
