/*
 * Writes the time that an offer has left into a label, and again only when that time changes.
 * SetOffer and Activate both lead to SetUp, which notes the end and calls Show; Update then
 * compares the time left with what was last shown.
 */
using Engine.Interface;
using Game.Promotions.Delegates;
using Game.Promotions.Offers;

namespace Game.Promotions.Layouts;

/// <summary>Counts an offer's time down in the label beside it.</summary>
public sealed class PromoTimer : Behaviour, IOfferDependent
{
    /// <summary>A sentence with {0} for the time, or its key; nothing for the time alone.</summary>
    [Field] private string originalString = "";

    [Field] private bool localizeString;
    [Field] private uint numberOfDateComponents = 3;

    private Offer offer;
    private long offerEndTimestamp;
    private TimeSpan shown;

    public bool SetOffer(Offer offer)
    {
        if (offer == null) return false;
        this.offer = offer;
        SetUp();
        return true;
    }

    protected override void Activate() => SetUp();

    protected override void Update()
    {
        if (offer != null && offer.GetRemainingActiveTime(offerEndTimestamp) != shown) Show();
    }

    private void SetUp()
    {
        // The part can become active before it is given an offer, and stays blank until then.
        if (offer == null) GetComponent<Label>().Text = "";
        else
        {
            // A negative end makes GetRemainingActiveTime ask the offer anew at each call;
            // otherwise this end holds until the next SetUp.
            offerEndTimestamp = offer.GetEndTimestamp();
            Show();
        }
    }

    private void Show()
    {
        ILocalizationDelegate words = PromoManager.Instance.LocalizationDelegate;
        // Kept for Update, which would otherwise rewrite the label each time.
        shown = offer.GetRemainingActiveTime(offerEndTimestamp);
        string sentence = localizeString ? words.GetLocalizedString(originalString) : originalString;
        string time = PromoManager.Instance.TimerDelegate.GetTimeLeftString(shown, numberOfDateComponents);
        GetComponent<Label>().Text = string.IsNullOrEmpty(sentence) || string.IsNullOrEmpty(time) ? time : words.ReplaceString(sentence, time);
    }
}
