using System.Collections;
using Game.App;
using Game.Players;
using Game.Variables;

namespace Game.StartUp;

/// <summary>Gives a new player the ids that analytics know them by.</summary>
public sealed class LoadTallyonOperation : LoadOperation
{
    [Field] private PlayerData playerData;
    [Field] private StringVariable userId;
    [Field] private StringVariable progressId;

    protected override IEnumerator LoadInternalEnumerator()
    {
        if (string.IsNullOrEmpty(userId.Value)) userId.Value = Guid.NewGuid().ToString();
        if (string.IsNullOrEmpty(progressId.Value)) progressId.Value = Guid.NewGuid().ToString();
        playerData.Save();
        yield break;
    }
}
