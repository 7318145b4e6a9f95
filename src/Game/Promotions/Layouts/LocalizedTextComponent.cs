using Engine.Interface;

namespace Game.Promotions.Layouts;

/// <summary>Shows a text whose key an offer may choose.</summary>
public abstract class LocalizedTextComponent : ReloadableComponent
{
    [Field] private string baseTag = "";

    public void SetBaseTag(string tag) => baseTag = tag;

    public override void ReloadComponent()
    {
        SetLocalizedComponentText(baseTag);
        IsReady = true;
    }

    protected abstract void SetLocalizedComponentText(string tag);
}

/// <summary>Writes into the label beside it.</summary>
public class LocalizedEngineTextComponent : LocalizedTextComponent
{
    protected override void SetLocalizedComponentText(string tag) =>
        GetComponent<Label>().Text = PromoManager.Instance.LocalizationDelegate.GetLocalizedString(tag);
}
