using Game.Promotions.Offers;

namespace Game.Promotions.Layouts;

/// <summary>A part of a layout that fills itself from its settings.</summary>
public interface IReloadableComponent
{
    /// <summary>Whether it has been filled at least once.</summary>
    bool IsReady { get; }

    void ReloadComponent();
}

/// <summary>A part that says something about a product or a transaction.</summary>
public interface IProductComponent : IReloadableComponent
{
    void SetProductId(string id);

    void SetTransactionId(string id);
}

/// <summary>A part that is told which offer its layout shows.</summary>
public interface IOfferDependent
{
    /// <returns>Whether there is one.</returns>
    bool SetOffer(Offer offer);
}

public abstract class ReloadableComponent : Behaviour, IReloadableComponent
{
    [Field] private bool onEnable;

    public bool IsReady { get; protected set; }

    /// <summary>Whether it needs no set to be filled: it is, each time it becomes active.</summary>
    public bool FillsItself => onEnable;

    public abstract void ReloadComponent();

    protected override void Activate()
    {
        if (onEnable) ReloadComponent();
    }
}
