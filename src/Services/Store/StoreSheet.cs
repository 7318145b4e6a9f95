using Engine.Interface;
using Engine.Objects;
using Game.Localization;
using Services.StandIns;

namespace Services.Store;

public enum StoreChoice { Buy, Cancel, Fail }

/// <summary>Asks what is to become of a purchase.</summary>
public sealed class StoreSheet : StandInSheet
{
    [Field] private Label productName;
    [Field] private Label price;

    private Action<StoreChoice> answer;

    public void Show(StoreProduct product, Action<StoreChoice> onChosen)
    {
        productName.Text = LocalizationService.GetLocalizedText(product.NameKey);
        price.Text = product.PriceText;
        answer = onChosen;
    }

    public void Buy() => Close(() => answer(StoreChoice.Buy));
    public void Fail() => Close(() => answer(StoreChoice.Fail));
    public override void Cancel() => Close(() => answer(StoreChoice.Cancel));
}
