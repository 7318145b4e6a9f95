using Game.Promotions.Offers;

namespace Game.Promotions.Delegates;

public enum ActionResult { Success, Delayed, Fail }

/// <summary>Does what an offer's buttons ask for.</summary>
public interface IPromoActionDelegate
{
    ActionResult RedirectToTarget(string target, Offer offer);

    ActionResult Purchase(string transactionId);

    /// <summary>Whether a purchase of this transaction has begun and not yet ended, in this run.</summary>
    bool IsPurchaseUnderWay(string transactionId);

    /// <summary>The outcome of a purchase that was answered with <see cref="ActionResult.Delayed"/>.</summary>
    void OnPurchaseComplete(string transactionId, bool success);

    ActionResult OpenURL(string url);

    ActionResult Dismiss();

    /// <summary>What analytics call one of these methods.</summary>
    string MapActionTypeName(string methodName);
}

public class DefaultActionDelegate : IPromoActionDelegate
{
    public virtual ActionResult RedirectToTarget(string target, Offer offer) => ActionResult.Fail;

    public virtual ActionResult Purchase(string transactionId) => ActionResult.Fail;

    public virtual bool IsPurchaseUnderWay(string transactionId) => false;

    public void OnPurchaseComplete(string transactionId, bool success) => ActionManager.NotifySuccess(nameof(Purchase), transactionId, success);

    /// <summary>Campaigns can be downloaded, so nothing but a web page is opened.</summary>
    public ActionResult OpenURL(string url)
    {
        if (!Uri.TryCreate(url, UriKind.Absolute, out Uri address) || address.Scheme is not ("http" or "https")) return ActionResult.Fail;
        Application.OpenAddress(address.AbsoluteUri);
        return ActionResult.Success;
    }

    public ActionResult Dismiss() => ActionResult.Success;

    public string MapActionTypeName(string methodName) => methodName switch
    {
        nameof(RedirectToTarget) => "redirect",
        nameof(Purchase) => "purchase",
        nameof(OpenURL) => "url",
        nameof(Dismiss) => "dismiss",
        _ => methodName,
    };
}
