/*
 * Leaves the award to startingWalletAwarder, and isn't ready until what that returns has been
 * waited for.
 */
using System.Collections;
using Game.Economy;

namespace Game.App.Steps;

/// <summary>Fills a new player's wallet.</summary>
public sealed class LoadStartingWalletOperation : LoadOperation
{
    [Field] private StartingWalletAwarder startingWalletAwarder;

    protected override IEnumerator LoadInternalEnumerator()
    {
        yield return startingWalletAwarder.AwardStartingWallet();
    }
}
