namespace Game.Menus.Rating;

/// <summary>Who asks for a rating: the platform's own prompt, the game's popup, or the one and failing that the other.</summary>
public enum RatePopupOrder { None, OnlyNative, NativeFirstCustomNext, OnlyCustom }

/// <summary>The platform's own way to ask for a rating.</summary>
public interface IRatePopup
{
    RatePopupOrder RatePopupOrder { get; }

    /// <summary>Whether the platform showed its prompt.</summary>
    bool ShowRatePopup();
}

public sealed class AndroidRatePopupImplementation : IRatePopup
{
    public RatePopupOrder RatePopupOrder => RatePopupOrder.OnlyCustom;

    public bool ShowRatePopup()
    {
        Log.Warning("RatePopup: Android rate popup should aways be a custom one.");
        return false;
    }
}
