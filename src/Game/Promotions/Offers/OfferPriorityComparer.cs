namespace Game.Promotions.Offers;

/// <summary>Which offer comes first: by kind, then by priority, then what ends sooner, then what began later, then by name.</summary>
public static class OfferPriorityComparer
{
    /// <summary>Negative if <paramref name="a"/> comes first.</summary>
    public static int Compare(Offer a, Offer b)
    {
        if (a.Config.OfferType != b.Config.OfferType) return b.Config.OfferType - a.Config.OfferType;
        if (a.OfferPriority != b.OfferPriority) return b.OfferPriority.CompareTo(a.OfferPriority);

        long leftOfA = a.GetBadgeRemainingTime(), leftOfB = b.GetBadgeRemainingTime();
        if (leftOfA > 0 && leftOfB > 0 && leftOfA != leftOfB) return leftOfA.CompareTo(leftOfB);

        return a.LastActivationTimestamp != b.LastActivationTimestamp
            ? b.LastActivationTimestamp.CompareTo(a.LastActivationTimestamp)
            : string.CompareOrdinal(a.Config.OfferName, b.Config.OfferName);
    }

    /// <summary>By insertion: offers with and without an end can outrank each other in a circle, at which a list's own sort may throw.</summary>
    public static void Sort(List<Offer> offers)
    {
        for (int i = 1; i < offers.Count; i++)
        {
            for (int k = i; k > 0 && Compare(offers[k - 1], offers[k]) > 0; k--) (offers[k - 1], offers[k]) = (offers[k], offers[k - 1]);
        }
    }
}
