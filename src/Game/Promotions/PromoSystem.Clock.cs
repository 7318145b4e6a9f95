using Game.Promotions.Offers;

namespace Game.Promotions;

// The offers' clock. After an absence it stops at every moment at which something was due, so that each offer stands as if the player had stayed.
public sealed partial class PromoSystem
{
    /// <summary>The offers that have changed during an absence, and whether one had to go meanwhile. Screen and disk learn only how it ended.</summary>
    private readonly Dictionary<Offer, bool> changedInAbsence = [];

    private bool isPassing, isCatchingUp;

    /// <summary>See <see cref="PromoClock"/>.</summary>
    public long CurrentTimestamp { get; private set; }

    /// <summary>Lets every offer see the time. Without force, one that is not later than the last is ignored.</summary>
    public void SetCurrentTimestamp(long timestamp, bool force)
    {
        if (isPassing) Pass(CurrentTimestamp); // a firing has published an event, which comes at the time of the firing
        else if (force || timestamp > CurrentTimestamp) CatchUp(timestamp);
    }

    /// <summary>Lets offers that a wrong clock has sent far ahead go on from now. That takes a clock which is known to be right.</summary>
    public void GoBackTo(long now)
    {
        foreach (Offer offer in offers) offer.GoBackTo(now);
    }

    private void CatchUp(long now)
    {
        isPassing = true;
        try
        {
            foreach (Offer offer in offers) offer.BeginCatchingUp(now);
            do
            {
                long moment = Math.Min(FindNextMoment(), now);
                isCatchingUp = moment < now;
                Pass(moment);
            }
            while (isCatchingUp);
        }
        finally
        {
            isPassing = isCatchingUp = false;
        }
        if (changedInAbsence.Count > 0) TellOfAbsence();
    }

    private long FindNextMoment()
    {
        long next = PromoClock.Never;
        foreach (Offer offer in offers) next = Math.Min(next, offer.NextMoment);
        return next;
    }

    private void Pass(long moment)
    {
        CurrentTimestamp = moment;
        for (int i = 0; i < offers.Count; i++)
        {
            Offer offer = offers[i];
            try
            {
                offer.SetCurrentTimestamp(moment);
            }
            catch (Exception fault)
            {
                offer.GiveUp(fault);
            }
        }
    }

    private void TellOfAbsence()
    {
        KeyValuePair<Offer, bool>[] changes = [.. changedInAbsence];
        changedInAbsence.Clear();
        foreach ((Offer offer, bool hadToGo) in changes)
        {
            Guard.Call(() =>
            {
                if (hadToGo) HideOfferDisplay(offer);
                if (offer.IsRunning) ShowOfferDisplay(offer);
            });
        }
        Save([.. changes.Select(static change => change.Key)]);
    }
}
