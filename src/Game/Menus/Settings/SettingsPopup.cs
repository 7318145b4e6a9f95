using Engine.Interface;
using Game.UI.Popups;
using Game.Variables;

namespace Game.Menus.Settings;

/// <summary>The settings screen. Its sections look after themselves; this names the language on its button.</summary>
public sealed class SettingsPopup : Popup
{
    [Field] private Label changeLanguageText;
    [Field] private StringVariable currentLanguage;

    public override void ShowPopup()
    {
        base.ShowPopup();
        EventSystem.IgnoreSecondPress(); // their X appears over the gear that opens them
    }

    protected override void Begin() => currentLanguage.Follow(this, SetLanguageButtonText);

    private void SetLanguageButtonText(string code)
    {
        if (LanguageChoice.Offered().Find(choice => choice.StoredCode == (code ?? "")) is { } chosen) changeLanguageText.Text = chosen.Caption;
    }
}
