using Game.States;

namespace Game.UI.Popups;

/// <summary>A popup that appears as soon as its state opens. There is at most one for each state.</summary>
internal sealed class PendingPopup
{
    private static readonly PerRun<Dictionary<StateIdentifier, PendingPopup>> all = new(static () => []);

    private readonly Popup template;
    private Action<Popup> onOpened;

    private PendingPopup(Popup template) => this.template = template;

    /// <summary>Asks for the popup's state. If that may neither open nor wait, nothing comes of it.</summary>
    public static void Open(Popup template, Action<Popup> onOpened)
    {
        StateIdentifier state = template.StateIdentifier;
        if (all.Value.TryGetValue(state, out PendingPopup pending) && !state.IsQueued) pending.Forget(); // it waits no more
        if (!all.Value.TryGetValue(state, out pending))
        {
            all.Value[state] = pending = new(template);
            state.OnStateEnterEvent += pending.Show;
        }
        pending.onOpened += onOpened;
        if (!state.Enter() && !state.IsQueued) pending.Forget();
    }

    private void Show()
    {
        Forget();
        Popup copy = EngineObject.Instantiate(template);
        copy.ShowPopup();
        Guard.CallEach(onOpened, copy);
    }

    private void Forget()
    {
        template.StateIdentifier.OnStateEnterEvent -= Show;
        all.Value.Remove(template.StateIdentifier);
    }
}
