/*
 * Plays out the turns left over at a win when a request comes through the shared
 * TurnsLeftAnimation. The animator calls back for each turn: a departure lowers the number shown,
 * an arrival adds that turn's score. The request's Scored count ties this to the press, which ends
 * the flights and scores only what has not arrived yet.
 */
using Engine.Interface;
using Game.Audio;
using Game.Matches;
using Game.UI.Flights;

namespace Game.Presentation;

/// <summary>At a win, sends each turn that is left into the star meter, where it becomes score. A press cuts that short.</summary>
public sealed class TurnsLeftAnimationManager : Behaviour, IPointerClick
{
    [Field] private ScoringSystem scoringSystem;
    [Field(Least = 1)] private AudioEvent[] departureSoundEvents = [];
    /// <summary>Heard with the first arrival: the later entries when more turns are left.</summary>
    [Field(Least = 1)] private AudioEvent[] arrivalSoundEvents = [];

    private ItemsMoveWithEmphasisAnimation animator;
    private Graphic pressArea;
    private TurnsLeftAnimationData data;

    private static MatchVariables Shared => MatchVariables.Instance;

    public void OnPointerClick(PointerEvent pointer)
    {
        // Switched off first, so that one run takes a single press.
        pressArea.IsPointerTarget = false;
        Shared.BlockGameplayInput.Value = true;
        animator.StopAnimation(callOnFinished: true);
        while (data.Scored < data.TurnsLeft) AddTurnScore();
        // Set outright, since some departures may already be counted: with 5 turns left it ends at
        // -5 whether 0 or 4 had gone.
        Shared.VisualShotsModifier.Value = -data.TurnsLeft;
        // Comes after the scoring loop because the meter jumps to the score it finds now.
        Shared.StarMeter.Value.GetComponent<StarMeter>().SkipAnimation();
    }

    protected override void Initialize()
    {
        animator = GetComponent<ItemsMoveWithEmphasisAnimation>();
        pressArea = GetComponent<Graphic>();
        pressArea.IsPointerTarget = false;
    }

    protected override void Activate() => Shared.TurnsLeftAnimation.Subscribe(WhileActive, StartAnimation);

    private void StartAnimation(TurnsLeftAnimationData request)
    {
        if (Shared.StarMeter.Value == null || !Shared.StarMeter.Value.SceneObject.IsActiveInHierarchy) return; // the rule scores them itself
        data = request;
        // Set only once the star meter is known to be visible; a request turned down above stays
        // unmarked.
        data.IsTaken = true;
        Shared.BlockGameplayInput.Value = false;
        pressArea.IsPointerTarget = true;
        animator.StartAnimation(data.TurnsLeft, data.OnFinished, OnDeparture, OnArrival);
    }

    private void OnDeparture()
    {
        Shared.VisualShotsModifier.Value--;
        departureSoundEvents[RandomNumbers.Range(0, departureSoundEvents.Length)].Trigger(1);
    }

    private void OnArrival()
    {
        // Scored is still 0 only before the first AddTurnScore. With 3 sounds, 2 turns left pick
        // entry 1, and 7 turns pick entry 2, the last.
        if (data.Scored == 0) arrivalSoundEvents[Math.Min(data.TurnsLeft, arrivalSoundEvents.Length) - 1].Trigger(1);
        AddTurnScore();
    }

    private void AddTurnScore()
    {
        data.Scored++;
        scoringSystem.OnMatchEndSingleTurnScore();
    }
}
