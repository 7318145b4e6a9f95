/*
 * Yields what the awarder returns; no check for a new player is made here, so that decision rests
 * with the awarder.
 */
using System.Collections;
using Game.App;
using Game.Economy;

namespace Game.StartUp;

/// <summary>Fills a new player's wallet.</summary>
public sealed class LoadStartingWalletOperation : LoadOperation
{
    [Field] private StartingWalletAwarder startingWalletAwarder;

    protected override IEnumerator LoadInternalEnumerator()
    {
        yield return startingWalletAwarder.AwardStartingWallet();
    }
}
