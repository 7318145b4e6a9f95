using Engine.Interface;
using Game.Variables;

namespace Game.DebugTools;

/// <summary>Shows the reports of debug commands, one below the other, while there are any.</summary>
public sealed class DebugDisplay : Behaviour
{
    [Field] private StringVariable[] reports = [];
    [Field] private SceneObject sheet;
    [Field] private Label label;

    protected override void Initialize()
    {
        foreach (StringVariable report in reports) report.Follow(this, _ => Show());
    }

    private void Show()
    {
        label.Text = string.Join("\n\n", reports.Where(static report => !string.IsNullOrWhiteSpace(report.Value)).Select(static report => report.Value.Trim()));
        sheet.SetActive(label.Text != "");
    }
}
