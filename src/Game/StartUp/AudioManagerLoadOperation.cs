/*
 * Initialises the audio manager in a single step, then yields once before the load operation ends.
 */
using System.Collections;
using Game.App;
using Game.Audio;

namespace Game.StartUp;

/// <summary>Readies the game's sounds.</summary>
public sealed class AudioManagerLoadOperation : LoadOperation
{
    [Field] private AudioManager manager;

    protected override IEnumerator LoadInternalEnumerator()
    {
        manager.Initialize();
        yield return null;
    }
}
