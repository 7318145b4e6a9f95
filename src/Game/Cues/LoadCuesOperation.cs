using System.Collections;
using Game.App;
using Game.Core;

namespace Game.Cues;

/// <summary>Has the cues loaded. The start goes on meanwhile.</summary>
public sealed class LoadCuesOperation : LoadOperation
{
    protected override IEnumerator LoadInternalEnumerator()
    {
        CoroutineSurrogate.StartCoroutine(CuesService.Instance.LoadCuesAsync().AsCoroutine());
        yield return null;
    }
}
