using Engine.Interface;
using Game.Localization;
using Game.Promotions.Layouts;

namespace Game.Promotions.Wiring;

/// <summary>Writes about a product into the label beside it, in whatever language the player chooses.</summary>
public sealed class ProductRichTextComponent : KRXProductTextComponent
{
    protected override void Activate()
    {
        base.Activate();
        this.ReloadWithEveryLanguage(WhileActive);
    }

    protected override void SetComponentText(string text) => GetComponent<Label>().Text = text;
}

/// <summary>Writes an offer's text into the label beside it, in whatever language the player chooses.</summary>
public sealed class LocalizedRichTextComponent : LocalizedEngineTextComponent
{
    protected override void Activate()
    {
        base.Activate();
        this.ReloadWithEveryLanguage(WhileActive);
    }
}

file static class Languages
{
    /// <summary>A banner stays on the map while the settings are changed.</summary>
    public static void ReloadWithEveryLanguage(this ReloadableComponent text, Lifetime during)
    {
        LocalizationService.LanguageUpdated += Reload;
        during.AtEnd(() => LocalizationService.LanguageUpdated -= Reload);

        void Reload(string language) => text.ReloadComponent();
    }
}
