namespace Game.Core.Bootstrap;

/// <summary>An asset with work to do before any screen needs it.</summary>
public abstract class PreloadedAsset : DataAsset
{
    public abstract void Initialize();
}
