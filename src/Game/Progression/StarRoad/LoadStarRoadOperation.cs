using System.Collections;
using Game.App;

namespace Game.Progression.StarRoad;

/// <summary>Reads the prizes of the star road from the tables.</summary>
public sealed class LoadStarRoadOperation : LoadOperation
{
    [Field] private StarRoadSystem starRoadSystem;

    protected override IEnumerator LoadInternalEnumerator()
    {
        starRoadSystem.LoadPrizesFromConfiguration();
        yield break;
    }
}
