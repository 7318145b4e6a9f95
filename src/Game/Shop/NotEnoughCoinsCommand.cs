using Game.Localization;
using Game.Promotions;
using Game.Variables;
using Game.Variables.Commands;

namespace Game.Shop;

/// <summary>Leads a player who could not pay to the shop, under a title that says why; unless an offer is about to help.</summary>
public sealed class NotEnoughCoinsCommand : Command
{
    [Field] private OpenShop openShop;
    [Field] private string titleToLocalize = "";
    [Field] private BoolVariable showAlternativeShopTitle;
    [Field] private StringVariable alternativeShopName;

    public override void Execute()
    {
        if (!KRXShopSettings.Instance.ShouldEnterShop) return;
        showAlternativeShopTitle.Value = true;
        alternativeShopName.Value = LocalizationService.GetLocalizedText(titleToLocalize);
        openShop.Execute();
    }
}
