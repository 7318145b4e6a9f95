using System.Collections;
using Game.App;

namespace Game.Reporting;

/// <summary>Makes the attribution manager, which stays for the run.</summary>
public sealed class InitializeAdjustManagerOperation : LoadOperation
{
    [Field] private KRXAdjustManager adjustManagerTemplate;

    protected override IEnumerator LoadInternalEnumerator()
    {
        KeepAcrossScenes(Instantiate(adjustManagerTemplate));
        yield break;
    }
}
