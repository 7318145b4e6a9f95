using Engine.Interface;

namespace Game.Progression.Crowns;

/// <summary>Shows how many crowns the player has.</summary>
public sealed class PlayerCrowsCountDisplayGUI : Behaviour
{
    [Field] private Label displayText;

    protected override void Initialize()
    {
        CrownsService.Instance.OnCrownEarnedEvent += OnCrownEarned;
        Life.AtEnd(() => CrownsService.Instance.OnCrownEarnedEvent -= OnCrownEarned);
        UpdateDisplay();
    }

    private void OnCrownEarned(int levelNumber) => UpdateDisplay();

    private void UpdateDisplay() => displayText.Text = $"{CrownsService.Instance.TotalEarnedCrowns}";
}
