namespace Game.Persistence;

/// <summary>The domains of what the player owns. Their files are replaced together, and no other file gets ahead of them.</summary>
public static class OwnedDomains
{
    public const string Progress = "Corvane_Caromia", Wallet = "Wallet", Purchases = "KVInAppPurchases";

    internal static bool Include(string domainPath) => domainPath[..domainPath.LastIndexOf('/')] is Progress or Wallet or Purchases;
}
