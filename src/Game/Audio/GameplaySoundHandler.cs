using Game.App;
using Game.Variables;

namespace Game.Audio;

/// <summary>Keeps the coin counter silent while a match runs.</summary>
public sealed class GameplaySoundHandler : PreloadedAsset
{
    [Field] private BoolVariable isMatchRunning;
    [Field] private BoolVariable canPlayCoinSound;

    public override void Initialize() => isMatchRunning.OnValueChanged += Follow;

    protected override void OnAssetDestroyed() => isMatchRunning.OnValueChanged -= Follow;

    private void Follow(bool isRunning) => canPlayCoinSound.Value = !isRunning;
}
