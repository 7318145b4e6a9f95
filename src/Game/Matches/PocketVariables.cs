using Game.Physics;
using Game.Variables;

namespace Game.Matches;

/// <summary>The pockets of the table that is played on.</summary>
public sealed class PocketVariables : ArrayVariable<VisualPocket>
{
    public bool ContainsRepresentation(Pocket pocket) => Array.Exists(Values ?? [], visual => visual.PocketRepresentation.Equals(pocket));

    public Pocket[] GetRepresentations() => Array.ConvertAll(Values ?? [], visual => visual.PocketRepresentation);
}
