using Engine.Interface;

namespace Game.Localization;

/// <summary>A text's key. Bound to a label, it keeps the label in the player's language.</summary>
[Fields]
public sealed class LocalizedKey
{
    [Field] private string key = "";

    private Label textComponent;
    private Func<object> formatProvider;

    public LocalizedKey() { }
    public LocalizedKey(string key) => this.key = key;

    public string Key => key;

    /// <summary>The text as it is to be shown, filled in by the provider if there is one.</summary>
    public string Localize() => formatProvider == null ? LocalizationService.GetLocalizedText(key) : FormatLocalized(formatProvider());

    /// <summary>The text with the argument in place of "{0}".</summary>
    public string FormatLocalized(object argument) => string.Format(Numbers.InThrees, LocalizationService.GetLocalizedText(key), argument);

    /// <summary>Shows the text in a label from now on, instead of an earlier one. Without a label the binding ends.</summary>
    public void Setup(Label targetTextComponent, Func<object> formatProvider = null)
    {
        this.formatProvider = formatProvider;
        SetTextComponent(targetTextComponent);
    }

    /// <summary>The binding ends with the label.</summary>
    public void SetTextComponent(Label label)
    {
        bool isAnother = !ReferenceEquals(textComponent, label);
        textComponent = label;
        LocalizationService.LanguageUpdated -= OnLanguageUpdated;
        if (label == null) return;
        LocalizationService.LanguageUpdated += OnLanguageUpdated;
        if (isAnother) label.Life.AtEnd(() => Release(label));
        label.Text = Localize();
    }

    public void SetFormatProvider(Func<object> formatProvider) => this.formatProvider = formatProvider;

    /// <summary>Shows the text anew, for instance when what the provider gives has changed.</summary>
    public void UpdateTextComponent()
    {
        if (textComponent != null) textComponent.Text = Localize();
    }

    private void OnLanguageUpdated(string language) => UpdateTextComponent();

    private void Release(Label gone)
    {
        if (ReferenceEquals(textComponent, gone)) SetTextComponent(null);
    }
}

/// <summary>Shows an authored text in the label beside it.</summary>
public sealed class RichTextLocalizedKey : Behaviour
{
    [Field] private LocalizedKey localized = new();

    protected override void Initialize() => localized.Setup(GetComponent<Label>());
}
