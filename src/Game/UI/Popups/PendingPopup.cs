using Game.States;

namespace Game.UI.Popups;

/// <summary>A popup that appears as soon as its state opens. There is at most one for each state.</summary>
internal sealed class PendingPopup
{
    private static readonly PerRun<Dictionary<StateIdentifier, PendingPopup>> all = new(static () => []);

    private readonly Popup template;
    private readonly Lifetime life = new();
    private Action<Popup> onOpened;

    private PendingPopup(Popup template)
    {
        this.template = template;
        template.StateIdentifier.OnStateEnterEvent += Show;
        template.StateIdentifier.OnStateForgottenEvent += GiveUp;
    }

    /// <summary>Asks for the popup's state. If that may neither open nor wait, nothing comes of it.</summary>
    /// <returns>The time until the popup is gone, or will surely not come.</returns>
    public static Lifetime Open(Popup template, Action<Popup> onOpened)
    {
        StateIdentifier state = template.StateIdentifier;
        if (!all.Value.TryGetValue(state, out PendingPopup pending)) all.Value[state] = pending = new(template);
        pending.onOpened += onOpened;
        if (!state.Enter() && !state.IsQueued) pending.GiveUp();
        return pending.life;
    }

    private void Show()
    {
        StopWaiting();
        Popup copy = EngineObject.Instantiate(template);
        copy.Life.AtEnd(life.End);
        copy.ShowPopup();
        Guard.CallEach(onOpened, copy);
    }

    private void GiveUp()
    {
        StopWaiting();
        life.End();
    }

    private void StopWaiting()
    {
        template.StateIdentifier.OnStateEnterEvent -= Show;
        template.StateIdentifier.OnStateForgottenEvent -= GiveUp;
        all.Value.Remove(template.StateIdentifier);
    }
}
