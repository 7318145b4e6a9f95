using Engine.Interface;

namespace Game.Localization;

/// <summary>Shows the text of its key in the label beside it, in whatever language the player chooses. Without a key it is disabled.</summary>
public sealed class LocalizedText : Behaviour
{
    [Field] private string localizationKey = "";

    private Label textComponent;
    /// <summary>An authored text stays until the first frame, so that whoever opens a screen can keep it. An empty one might be drawn by then.</summary>
    private bool started;

    /// <summary>Raised with the text each time it has been shown.</summary>
    public event Action<string> OnTextUpdated;

    public string LocalizationKey
    {
        get => localizationKey;
        set
        {
            bool hasKey = !string.IsNullOrEmpty(value);
            if (value == localizationKey && Enabled == hasKey) return;
            localizationKey = value;
            Enabled = hasKey;
            UpdateText();
        }
    }

    /// <summary>What the label shows. A text that is set stays, whatever the language.</summary>
    public string Text
    {
        get => textComponent == null ? null : textComponent.Text;
        set
        {
            LocalizationKey = null;
            SetComponentText(value);
        }
    }

    protected override void Initialize()
    {
        textComponent = GetComponent<Label>();
        started = string.IsNullOrEmpty(Text);
        if (string.IsNullOrEmpty(localizationKey)) Enabled = false;
    }

    protected override void Activate()
    {
        LocalizationService.LanguageUpdated += OnLanguageUpdated;
        UpdateText();
    }

    protected override void Begin()
    {
        started = true;
        UpdateText();
    }

    protected override void Deactivate() => LocalizationService.LanguageUpdated -= OnLanguageUpdated;

    public void UpdateText()
    {
        if (string.IsNullOrEmpty(localizationKey) || !started || !IsActiveAndEnabled) return;
        string text = LocalizationService.GetLocalizedText(localizationKey);
        // Before any language is loaded, what the label was authored with has to do.
        if (string.IsNullOrEmpty(Text) || LocalizationService.Implementation.IsLanguageLocalized(LocalizationUtils.English)) SetComponentText(text);
        OnTextUpdated?.Invoke(text);
    }

    private void OnLanguageUpdated(string language) => UpdateText();

    private void SetComponentText(string text)
    {
        if (textComponent != null) textComponent.Text = text;
    }
}
