/*
 * Loads the player data first and registers it with the service second; nothing is awaited, so
 * both happen in one go.
 */
using System.Collections;
using Game.Accounts.Backend;
using Game.App;
using Game.Players;

namespace Game.StartUp;

/// <summary>Brings back what the player has achieved.</summary>
public sealed class LoadPlayerDataOperation : LoadOperation
{
    [Field] private PlayerData playerData;

    protected override IEnumerator LoadInternalEnumerator()
    {
        playerData.Load();
        VaultraService.RegisterVaultraable(playerData);
        yield break;
    }
}
