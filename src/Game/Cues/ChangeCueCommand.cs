/*
 * Runs the inherited change, then writes the cue's name into the identifier and saves the player's
 * data, in that order, so that the save comes after the new name is set.
 */
using Game.Players;
using Game.Variables;
using Game.Variables.Commands;

namespace Game.Cues;

/// <summary>Puts a cue into the player's hand, also for the next run.</summary>
public sealed class ChangeCueCommand : ChangeVariableCommand<CueDataVariable, CueData>
{
    [Field] private StringVariable currentCueIdentifier;
    [Field] private PlayerData playerData;

    public override string Description => $"Change cue: {(IntendedValue == null ? "" : IntendedValue.Name)}";

    public override void Execute()
    {
        base.Execute();
        // CuesService looks this up again by asset name, so a renamed cue is no longer found.
        currentCueIdentifier.Value = IntendedValue.Name;
        playerData.Save();
    }

    public void Execute(CueData cue)
    {
        IntendedValue = cue;
        Execute();
    }
}
