using System.Collections;

namespace Game.App.Loading;

/// <summary>Darkens the screen before its scene goes.</summary>
public sealed class FadeOutOperation : LoadOperation
{
    [Field] private FadeCanvas fadeCanvas;

    protected override IEnumerator LoadInternalEnumerator() => Instantiate(fadeCanvas).FadeOutEnumerator();
}
