using System.Collections;
using System.Globalization;
using Engine.Animation;
using Engine.Interface;
using Game.Analytics.Events;
using Game.Core.Clocks;
using Game.Players.Sessions;
using Game.UI.Popups;

namespace Game.Progression.DailyBonus;

/// <summary>The map's button that counts down to the next box, and opens it when it is due. It is not there before the first box is.</summary>
public sealed class DailyBonusEntryButton : Behaviour
{
    private enum State { None, Offline, Countdown, Collect }

    private static readonly WaitSeconds aSecond = new(1);

    [Field] private DailyBonusOperation dailyBonusOperation;
    [Field] private SessionCountIntVariable sessionCount;
    [Field] private SceneObject content;
    [Field] private Animator animator;
    [Field] private Label timerText;
    /// <summary>Tells why there is no box without a connection.</summary>
    [Field] private Popup dailyBonusReminderPopup;
    [Field] private MainMenuInteractionImplementation mainMenuInteraction;
    [Field] private MainMenuInteractionStep countdownStep, collectNowStep;

    private State state;

    private State Current
    {
        get
        {
            if (dailyBonusOperation.IsShowingDailyBonus) return State.Collect;
            if (!TimeService.Instance.IsReliable) return State.Offline;
            return dailyBonusOperation.IsDailyBonusAvailable() ? State.Collect : State.Countdown;
        }
    }

    /// <summary>Called by its button.</summary>
    public void OnClick()
    {
        Refresh();
        mainMenuInteraction.QueueWithStep(state == State.Collect ? collectNowStep : countdownStep);
        if (state == State.Offline) Popup.Open(dailyBonusReminderPopup);
        else if (state == State.Collect) dailyBonusOperation.ShowDailyBonusOverlay();
        else dailyBonusOperation.ShowConsecutiveRewards(skipIntro: true);
    }

    protected override void Activate()
    {
        content.SetActive(false);
        state = State.None;
        dailyBonusOperation.OnCloseDailyBonus += Refresh;
        WhileActive.AtEnd(() => dailyBonusOperation.OnCloseDailyBonus -= Refresh);
        if (sessionCount.Value > 1 || dailyBonusOperation.IsDailyBonusAvailable()) StartRoutine(FollowTheClock());
    }

    private IEnumerator FollowTheClock()
    {
        while (!dailyBonusOperation.HasDecided) yield return null;
        content.SetActive(dailyBonusOperation.IsEnabled);
        while (dailyBonusOperation.IsEnabled)
        {
            Refresh();
            yield return aSecond;
        }
    }

    private void Refresh()
    {
        State current = Current;
        if (current == State.Countdown) timerText.Text = (-dailyBonusOperation.SimulatedTimeToNextReward).ToString(@"hh\:mm\:ss", CultureInfo.InvariantCulture);
        if (current == state) return;

        state = current;
        animator.Play(state switch { State.Offline => "Offline", State.Countdown => "Online", _ => "Collect Now" });
    }
}
