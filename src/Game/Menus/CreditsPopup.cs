using Engine.Interface;
using Game.Localization;
using Game.UI.Lists;
using Game.UI.Popups;

namespace Game.Menus;

/// <summary>Lists who and what the game owes thanks to.</summary>
public sealed class CreditsPopup : Popup
{
    [Field] private VerticalScrollList scrollList;
    [Field] private CreditsData creditsSource;
    [Field] private CreditsNameNode nameNodePrefab;
    [Field] private CreditsNameNode titleNodePrefab;

    /// <summary>The lines that say something: titles keep their places, and the names below each are sorted.</summary>
    public static List<string> SortCredits(string credits)
    {
        List<string> lines = [], names = [];
        foreach (string line in credits.Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
        {
            if (IsTitle(line))
            {
                lines.AddRange([.. names.Order(), line]);
                names.Clear();
            }
            else
            {
                names.Add(line);
            }
        }
        return [.. lines, .. names.Order()];
    }

    protected override void Begin() => FillCredits();

    private static bool IsTitle(string line) => line.StartsWith('#');

    private void FillCredits()
    {
        scrollList.Clear(destroyObjects: true);
        foreach (string line in SortCredits(creditsSource.DisplayCredits))
        {
            CreditsNameNode row = Instantiate(IsTitle(line) ? titleNodePrefab : nameNodePrefab, scrollList.Transform);
            row.SetLabelText(LocalizationService.GetLocalizedText(line.TrimStart('#')));
            scrollList.AddObject(row.UIRect);
        }
    }
}

/// <summary>One name, or the key of a text, a line. A line that begins with "#" is a title.</summary>
public sealed class CreditsData : DataAsset
{
    [Field] private string[] displayCredits = [];

    public string DisplayCredits => string.Join('\n', displayCredits);
}

public sealed class CreditsNameNode : InterfaceBehaviour
{
    [Field] private Label label;

    public void SetLabelText(string text) => label.Text = text;
}
