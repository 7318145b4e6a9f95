using Game.Matches;
using Game.Variables.Commands;

namespace Game.Shot;

/// <summary>Lets an aim boost last for one shot, and not beyond an undone turn.</summary>
public sealed class AimBoostSystem : Behaviour
{
    [Field] private ScriptableEvent onRedoWillLoadPreviousMemento;

    protected override void Begin()
    {
        End();
        onRedoWillLoadPreviousMemento.Subscribe(this, End);
        MatchVariables.Instance.OngoingShot.Subscribe(this, OnOngoingShotChanged);
    }

    private static void End() => ShotVariables.Instance.CurrentAimBoost.Value = 0;

    private static void OnOngoingShotChanged(bool isOngoing)
    {
        if (isOngoing) End();
    }
}
