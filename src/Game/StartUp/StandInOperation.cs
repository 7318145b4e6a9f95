using System.Collections;
using Game.App;

namespace Game.StartUp;

/// <summary>Keeps the place of a step whose part of the game is still to be built. It ends at once.</summary>
public sealed class StandInOperation : LoadOperation
{
    protected override IEnumerator LoadInternalEnumerator()
    {
        yield break;
    }
}
