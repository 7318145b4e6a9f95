/*
 * Holds the visual pockets in play and finds the physics pockets behind them.
 */
using Game.Physics;
using Game.Variables;
using Game.Variables.Registration;

namespace Game.Matches;

/// <summary>The pockets of the table that is played on.</summary>
public sealed class PocketVariables : ArrayVariable<VisualPocket>
{
    public bool ContainsRepresentation(Pocket pocket) => GetRepresentations().Contains(pocket);
    /// <summary>
    /// Builds a new array on each call, empty if Values is null.
    /// </summary>
    public Pocket[] GetRepresentations() => [.. (Values ?? []).Select(static visual => visual.PocketRepresentation)];
}

public sealed class RegisterPocketsVariable : RegisterArrayVariable<VisualPocket, PocketVariables>;
