/*
 * Writes the BoostAmount of the observed entity into CurrentAimBoost, replacing the value there
 * instead of adding to it.
 */
using Game.Configuration.Tables;
using Game.Variables.Commands;

namespace Game.Shot;

/// <summary>Lengthens the guideline for the next shot.</summary>
public sealed class AimBoostCommand : Command
{
    [Field] private AimBoostEntityObserver aimBoostEntityObserver;

    public override void Execute() => ShotVariables.Instance.CurrentAimBoost.Value = aimBoostEntityObserver.Entity.BoostAmount;
}
