namespace Game.Core;

/// <summary>A data asset that works while the game runs.</summary>
public abstract class CVAsset : DataAsset
{
    protected virtual void OnRuntimeEnable() { }
    protected virtual void OnRuntimeDisable() { }

    protected override void OnAssetEnabled() => OnRuntimeEnable();
    protected override void OnAssetDisabled() => OnRuntimeDisable();
}
