using System.Collections;
using Game.App;

namespace Game.Levels;

/// <summary>Finds the player's place in the world. It needs their saved progress.</summary>
public sealed class LoadWorldLayoutOperation : LoadOperation
{
    protected override IEnumerator LoadInternalEnumerator()
    {
        WorldLayoutService.Instance.LoadWorldLayout();
        yield break;
    }
}
