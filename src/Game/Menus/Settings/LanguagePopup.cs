/*
 * Builds one toggle row for each offered language and applies the marked one on confirmation.
 * Begin clears the list and fills it from LanguageChoice.Offered, and the rows share a toggle
 * group. OnConfirmClicked reads the choice back from the active toggle's row.
 */
using Engine.Interface;
using Game.Localization;
using Game.Players;
using Game.UI.Lists;
using Game.UI.Popups;
using Game.Variables;

namespace Game.Menus.Settings;

/// <summary>Lets the player choose a language. Nothing changes until the choice is confirmed.</summary>
public sealed class LanguagePopup : Popup
{
    [Field] private LanguageNode languageNodePrefab;
    [Field] private VerticalScrollList scrollList;
    [Field] private ToggleGroup toggleGroup;
    [Field] private StringVariable currentLanguage;
    [Field] private PlayerData playerData;

    public async void OnConfirmClicked()
    {
        if (toggleGroup.ActiveToggles.FirstOrDefault()?.GetComponent<LanguageNode>().Choice is not { } choice)
        {
            Log.Warning("No language is selected.");
            return;
        }
        // Loading comes first: if it throws, neither the stored language nor the save is reached.
        await LocalizationService.ChangeLanguageAsync(choice.Code);
        currentLanguage.Value = choice.StoredCode;
        playerData.Save();
        // The popup may have been destroyed during the wait, so it is closed only if it still
        // exists.
        if (this != null) ClosePopup();
    }

    protected override void Begin()
    {
        scrollList.Clear(destroyObjects: true);
        foreach (LanguageChoice choice in LanguageChoice.Offered()) AddLanguageItem(choice);
    }

    private void AddLanguageItem(LanguageChoice choice)
    {
        LanguageNode row = Instantiate(languageNodePrefab, scrollList.Transform);
        row.SceneObject.Name = choice.Caption;
        row.Choice = choice;
        // Compares stored codes, since two rows can load the same language. On an English device
        // "same as device" stores "" and English stores its own code, so just one of them is
        // marked.
        row.Toggle.IsOn = choice.StoredCode == currentLanguage.Value;
        row.Toggle.Group = toggleGroup;
        scrollList.AddObject(row.UIRect);
    }
}

/// <summary>A row of the language popup. Its toggle shows the check mark and the highlight.</summary>
public sealed class LanguageNode : InterfaceBehaviour
{
    [Field] private Label languageName;

    public Toggle Toggle => GetComponent<Toggle>();

    public LanguageChoice Choice
    {
        get;
        set
        {
            // The caption is read at once, so the choice must not be null.
            field = value;
            languageName.Text = value.Caption;
        }
    }
}
