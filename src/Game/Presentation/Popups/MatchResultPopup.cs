using Engine.Animation;
using Engine.Interface;
using Game.Matches;
using Game.UI.Popups;
using Game.Variables.Commands;

namespace Game.Presentation.Popups;

/// <summary>A popup that belongs to a state of the match, and shows when that state comes.</summary>
public abstract class MatchStatePopup : Popup
{
    [Field] private MatchState showState;

    protected static MatchVariables Shared => MatchVariables.Instance;

    protected override void Initialize()
    {
        base.Initialize();
        Shared.CurrentMatchState.Subscribe(this, OnGameStateChanged);
    }

    private void OnGameStateChanged(MatchState state)
    {
        if (state == showState) ShowPopup();
    }
}

/// <summary>Tells how a match has ended. As it stands, it is the popup of a lost one.</summary>
public class MatchResultPopup : MatchStatePopup
{
    [Field] private Command loadSagamapCommand;
    [Field] private float fadeInTime = 0.5f;
    [Field] private long amountLabelSpeedIncrement = 1;

    public void GoToMap()
    {
        DisablePopup();
        loadSagamapCommand.Execute();
    }

    /// <summary>Fades in what stands around a label, which counts up meanwhile.</summary>
    protected void StartLabelAnimation(long startValue, long targetValue, Label label)
    {
        CanvasGroup around = label.Transform.Parent.GetComponent<CanvasGroup>();
        around.SceneObject.SetActive(true);
        around.Alpha = 0;
        around.FadeTo(1, fadeInTime);
        StartRoutine(Counting.Run(startValue, () => targetValue, amountLabelSpeedIncrement, value => label.Text = ScoreVariable.FormatValueToScore(value)));
    }
}
