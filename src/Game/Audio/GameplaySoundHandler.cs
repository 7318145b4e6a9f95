using Game.Core.Bootstrap;
using Game.Variables;

namespace Game.Audio;

/// <summary>Keeps the coin counter silent while a match runs.</summary>
public sealed class GameplaySoundHandler : PreloadedAsset
{
    [Field] private BoolVariable isMatchRunning;
    [Field] private BoolVariable canPlayCoinSound;

    public override void Initialize() => isMatchRunning.Subscribe(this, Follow);

    private void Follow(bool isRunning) => canPlayCoinSound.Value = !isRunning;
}
