namespace Game.App;

/// <summary>Stands for the scene of the same name.</summary>
public sealed class SceneIdentifier : DataAsset;
