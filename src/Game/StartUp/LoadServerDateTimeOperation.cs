using System.Collections;
using Game.App;
using Game.Core.Clocks;

namespace Game.StartUp;

/// <summary>Asks for the reliable time and leaves it a moment to come.</summary>
public sealed class LoadServerDateTimeOperation : LoadOperation
{
    [Field] private float defaultWaitTime = 1;

    protected override IEnumerator LoadInternalEnumerator()
    {
        TimeService.Instance.UpdateTimeFromServer();
        yield return new WaitSeconds(defaultWaitTime);
    }
}
